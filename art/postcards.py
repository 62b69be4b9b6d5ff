"""The postcards of those who work on the island: each where the player meets them, taken with the game's own camera.

    ./art/make postcards        once the game is built (./play builds it) and the facilities stand where they shall
"""
import csv
import re
import subprocess
import tempfile
from pathlib import Path

from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
SIZE = 890, 640


def rows(table):
    with open(ROOT / f"assets/tables/{table}.csv", encoding="utf-8-sig") as file:
        return list(csv.DictReader(file))


places = {row["Type"]: row["InitWorkerID"] for row in rows("Facilities") if row["InitWorkerID"] != "0"}
names = {row["Key"]: row["Title_Eng"] for row in rows("Facilities_Worker")}
for place, worker in places.items():
    template = (ROOT / f"assets/Prefab/Facilities/{place}.txt").read_text()
    spot = re.search(r"IntroPoint +(.*)", template)
    spot = spot[1] if spot else "position=0,0.05,2.6"
    scene = ["Mood  use=VolumeProfile/Main/Default_aos", "Whale  ModelRenderer model=Model/Whale", "Scenery  ModelRenderer model=Model/IslandScenery", "Island  ModelRenderer model=Model/Island"]
    for other in places:
        scene += [f"  Plot_{other}", f"    House  ModelRenderer model=Model/{other}"]
        if other == place:
            scene += [f"    Spot  {spot}", "      Eye  Camera fieldOfView=36 layers=-41  position=-1.1,1.5,3.9  rotation=8,164,0", f"      Who  use=Prefab/Workers/{worker}"]
    file = ROOT / "assets/Scenes/Postcard.txt"
    try:
        with tempfile.TemporaryDirectory() as folder:
            file.write_text("\n".join(scene) + "\n")
            play = Path(folder, "postcard.play")
            play.write_text(f"scene Postcard\nscreen {2 * SIZE[0]} {2 * SIZE[1]}\nwait 0.4\nshot {folder}/card.png\n")
            subprocess.run([ROOT / "build/dev/brinefold", "--headless", "--play", play], cwd=ROOT, check=True, stdout=subprocess.DEVNULL)
            picture = Image.open(f"{folder}/card.png").convert("RGB").resize(SIZE, Image.LANCZOS)
    finally:
        file.unlink(missing_ok=True)
    out = ROOT / f"assets/Sprites/Postcards/{names[worker]}.jpg"
    out.parent.mkdir(exist_ok=True)
    picture.save(out, quality=88, optimize=True)
    print(f"{names[worker]:12} {out.stat().st_size // 1024:4} KB")
