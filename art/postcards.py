"""Pictures that tell of somebody, taken with the game's own camera: the workers where the player meets them, the special visitors in their stories.

    ./art/make postcards        once the game is built (./play builds it) and the facilities stand where they shall
    PYTHONPATH=. /usr/bin/python3 postcards.py GrannyTick        only those, from this folder
"""
import csv
import re
import subprocess
import sys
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


def card(name, spot, *things, inside=None, mood="Default_aos", seconds=.4):
    """Takes a picture of things at a spot of the island, or `inside` the plot of a facility."""
    if sys.argv[1:] and name not in sys.argv[1:]:
        return
    stage = [f"  Spot  {spot}", *("    " + thing for thing in things)]
    scene = [f"Mood  use=VolumeProfile/Main/{mood}", "Whale  ModelRenderer model=Model/Whale", "Scenery  ModelRenderer model=Model/IslandScenery", "Island  ModelRenderer model=Model/Island"]
    for other in places:
        scene += [f"  Plot_{other}", f"    House  ModelRenderer model=Model/{other}"] + ["  " + line for line in stage if other == inside]
    file = ROOT / "assets/Scenes/Postcard.txt"
    try:
        with tempfile.TemporaryDirectory() as folder:
            file.write_text("\n".join(scene + ([] if inside else stage)) + "\n")
            play = Path(folder, "postcard.play")
            play.write_text(f"scene Postcard\nscreen {2 * SIZE[0]} {2 * SIZE[1]}\nwait {seconds}\nshot {folder}/card.png\n")
            subprocess.run([ROOT / "build/dev/brinefold", "--headless", "--play", play], cwd=ROOT, check=True, stdout=subprocess.DEVNULL)
            picture = Image.open(f"{folder}/card.png").convert("RGB").resize(SIZE, Image.LANCZOS)
    finally:
        file.unlink(missing_ok=True)
    out = ROOT / f"assets/Sprites/Postcards/{name}.jpg"
    out.parent.mkdir(exist_ok=True)
    picture.save(out, quality=88, optimize=True)
    print(f"{name:12} {out.stat().st_size // 1024:4} KB")


# For those before whom something stands, seen from the usual place.
EYES = {"HotSpring": "position=-0.9,1.25,3.0  rotation=7,163,0", "Nest_03": "position=-2.3,1.3,2.5  rotation=7,137,0"}

for place, worker in places.items():
    template = (ROOT / f"assets/Prefab/Facilities/{place}.txt").read_text()
    spot = re.search(r"IntroPoint +(.*)", template)
    view = EYES.get(place, "position=-1.1,1.5,3.9  rotation=8,164,0")
    turned = float(view.split(",")[-2]) - 164  # as much towards it as all others
    card(names[worker], spot[1] if spot else "position=0,0.05,2.6", f"Eye  Camera fieldOfView=36 layers=-41  {view}", f"Who  use=Prefab/Workers/{worker}  rotation=0,{turned},0", inside=place)


def eye(at, turned):
    return f"Eye  Camera fieldOfView=36 layers=-41  position={at}  rotation={turned}"


def guest(name, clip, at="0,0,0", turned=0):
    return f"{name}  ModelRenderer model=Model/Visitors/{name} shade=0.5  ClipPlayer default=MN_BS_00_{clip}  position={at}  rotation=0,{turned},0"


def resident(colour, clip, at, turned=0):
    return (f"Friend  ModelRenderer model=Model/Resident colours.Skin={colour} shade=0.5  ClipPlayer default={clip}  position={at}  rotation=0,{turned},0",
            "  Prop_Head", f"    Sprout  ModelRenderer model=Model/Sprout colours.Leaf=#3f9d5c shade=0.5  ClipPlayer default={clip}")


def thing(model, at, turned="0,0,0", size=1):
    return f"Thing  ModelRenderer model=Model/{model}  position={at}  rotation={turned}  scale={size},{size},{size}"


LAWN = "position=-2.5,17.69,16  rotation=0,170,0"  # before the beach: behind it there is nothing but sea

# He looks for a sequin, and the whole sea glitters.
card("SirSparkle", LAWN, eye("-2.4,2.2,5.4", "9,156,0"), guest("SirSparkle", "Look", "0.1,0,0.2", 150), seconds=2.2,
     *["Glitter  ParticleSystem shape=Sparkle rate=420 life=1.2 prewarm=on area=110,0.1,70 velocity=0,0,0 spin=1 size=0.8,2.2 grow=0.2 colours=#ffffff;#fff3b8;#e4f6ff  position=14,-15.6,-60"])
# A sunset for two shells, and somebody who pays with a smile.
card("MadameLedger", LAWN, eye("-2.4,1.9,5.2", "8,156,0"), guest("MadameLedger", "HandWigWag", "-0.7,0,0.2", 10), *resident("#fbc08a", "MN_BS_00_Smile", "0.85,0,0.4", -34),
     thing("Props/BigClam", "-0.1,0.08,1.4", "0,30,0", 1.4), thing("Props/BigClam", "-0.5,0.08,1.7", "0,-20,0", 1.4), mood="Sunset", seconds=.9)
# She has left a letter on a bench, and doesn't want to be seen.
card("CousinRosy", LAWN, eye("-2.6,1.9,5.4", "9,155,0"), guest("CousinRosy", "Idle", "-0.9,0,0.6", 10), thing("Bench", "0.9,0,0", "0,-26,0"),
     thing("Visitors/LoveLetter", "0.7,0.62,0.2", "-58,-20,0", 1.5), thing("Visitors/LoveLetter", "1.2,0.62,-0.06", "-62,10,0", 1.5), thing("FlowerPink", "-1.9,0,-0.2"), thing("FlowerWhite", "2.3,-0.1,0.4"), seconds=2.4)
# The twelfth pillow breathes.
card("BaronVelvet", LAWN, eye("-3.2,2.6,6.4", "6,154,0"), guest("BaronVelvet", "Photosynthesis", "0,0,0.2", -10), *resident("#bfe8d0", "Move_Sleep", "-0.12,2.46,0.2", -20), mood="Night", seconds=1.6)
# An afternoon that she has lent out.
card("GrannyTick", LAWN, eye("-2.2,1.6,4.6", "9,155,0"), guest("GrannyTick", "HandWigWag", "-0.7,0,0.4", -10), *resident("#cfe6f7", "Move_Sleep", "0.8,-0.03,0.4", -30), thing("Props/WarmCup", "0,0.05,1.2", "0,40,0", 1.3),
     thing("FlowerYellow", "-1.7,0,0"), seconds=1.6)
