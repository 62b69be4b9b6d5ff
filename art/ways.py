"""The waypoints of the island's folk, written as a template: kit/ways.py places them."""
import os

from kit import island_shape as land, ways

PATH = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "assets", "Prefab", "Ways.txt")

lines = ["# Where everybody on the island goes. Made by art/ways.py.", "Ways  PathFinderManager"]
for name, group in ways.waypoints().items():
    lines.append(f"  {name}  PathGroup" + "  overlap=on" * name.endswith("-Newest"))
    for p in group:
        # The game's x runs against that of the models.
        line = f"    {p.name}  PathPoint  position={-p.x:.2f},{land.on_skin(p.x, p.z):.2f},{p.z:.2f}  radius={p.radius}"
        line += f"  type={p.type}" * (p.type != "All") + "  lock=on" * p.lock + f"  gateType={p.gate}" * (p.gate != "None")
        lines.append(line + f"  connectedFieldPoint={','.join(p.neighbours)}" * bool(p.neighbours))
with open(PATH, "w") as file:
    file.write("\n".join(lines) + "\n")
print(f"{len(lines) - 2} waypoints and groups")
