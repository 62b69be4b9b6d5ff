"""Where treasures come to light, written as a template: kit/island_shape.py has the places."""
import os

from kit import island_shape as land

PATH = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "assets", "Prefab", "HidingPlaces.txt")

lines = ["# Where the sea leaves its treasures, beside each facility. Made by art/hiding_places.py.", "HidingPlaces  LootingEventManager"]
for kind, places in land.TREASURES.items():
    lines.append(f"  {kind}")
    # The game's x runs against that of the models.
    lines += [f"    Place{k + 1}  LootingEventModel  active=off position={-x:.2f},{land.on_skin(x, z):.2f},{z:.2f}" for k, (x, z) in enumerate(places)]
with open(PATH, "w") as file:
    file.write("\n".join(lines) + "\n")
print(f"{sum(map(len, land.TREASURES.values()))} places")
