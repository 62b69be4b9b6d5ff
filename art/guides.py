"""The large pictures on the pages of the guides, cut out of what the game's own plays show.

    ./art/make guides        once the game is built (./play builds it)
    PYTHONPATH=. /usr/bin/python3 guides.py Friends Magic        only those, from this folder
"""
import subprocess
import sys
import tempfile
from pathlib import Path

from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
SIZE = 900, 660
SHARP = 2  # pixels for a unit of a play's screen

# The play and its picture, and what is cut out: from the left, from the top, how wide.
SHOTS = {
    "Clothes": ("dressing", "dressing-2-hats", 130, 340, 820),
    "Bubbles": ("blowhole", "blowhole-1-empty", 130, 690, 560),
    "Fountain": ("blowhole", "blowhole-9-rainbow", 200, 330, 700),
    "Facilities": ("facilities", "facilities-6-grade", 0, 560, 1080),
    "Workers": ("facilities", "facilities-7-learned", 60, 380, 1000),
    "Friends": ("friends", "friends-5-joy", 100, 500, 940),
    "Quests": ("feelings", "feelings-happy", 180, 885, 730),
    "Name": ("whales", "whales-portrait", 20, 690, 1040),
    "Skills": ("sea", "sea-3-happy", 0, 380, 1080),
    "Children": ("birth", "birth-3-knock", 0, 800, 1080),
    "GrowingUp": ("children", "children-5-stretches", 0, 640, 1080),
    "Aquarium": ("bowl", "bowl-7-full", 60, 380, 960),
    "Kitchen": ("kitchen", "kitchen-8-cooking", 0, 250, 1080),
    "Feeding": ("sea", "sea-8-eats", 0, 60, 1080),
    "Cupboard": ("dressing", "dressing-8-tomorrow", 140, 330, 800),
    "Landmark": ("growth", "growth-03-growing", 0, 460, 1080),
    "Decorating": ("decorating", "decorating-3-lantern", 20, 450, 900),
    "Skins": ("favourites", "favourites-group-2", 0, 560, 1080),
    "Energy": ("photographs", "photographs-5-portrait", 60, 420, 1000),
    "Shoes": ("photographs", "photographs-5-portrait", 260, 760, 560),
}
SEEDS = {"friends": 3}  # of chance, which else puts somebody before them
# The place that photo mode looks at, and the same.
VIEWS = {
    "Sunbathing": ("PhotosynthesisSquare", 60, 480, 1000),
    "Magic": ("MagicSchool", 40, 600, 860),
    "Presents": ("PlayGiftGuideCameraPosition", 50, 580, 940),
}
PHOTO_MODE = """server facility 11 1
server facility 10 1
server facility 5 1
server residents 12
enter
clock +7200
restart
enter
until PlayGiftUI count 3
wait 3
tap Btn_Photo
wait 2
"""


def save(name, picture, left, top, width):
    box = [SHARP * v for v in (left, top, left + width, top + width * SIZE[1] / SIZE[0])]
    out = ROOT / f"assets/Sprites/Pages/{name}.jpg"
    Image.open(picture).convert("RGB").crop([round(v) for v in box]).resize(SIZE, Image.LANCZOS).save(out, quality=86, optimize=True)
    print(f"{name:12} {out.stat().st_size // 1024:4} KB", flush=True)


def run(lines, folder, seed=1):
    play = Path(folder, "guides.play")
    lines.insert(lines[0].startswith("scene "), f"screen {SHARP * 1080} {SHARP * 1920}")
    play.write_text("\n".join(lines) + "\n")
    subprocess.run([ROOT / "build/dev/brinefold", "--headless", "--seed", str(seed), "--play", play], cwd=ROOT, check=True)


wanted = sys.argv[1:] or [*SHOTS, *VIEWS]
with tempfile.TemporaryDirectory() as folder:
    for play in dict.fromkeys(SHOTS[name][0] for name in wanted if name in SHOTS):
        pages = {name: SHOTS[name] for name in wanted if name in SHOTS and SHOTS[name][0] == play}
        taken = {f"shot {shot}.png": f"shot {folder}/{shot}.png" for _, shot, *_ in pages.values()}
        lines = [taken.get(line, line) for line in (ROOT / f"tests/plays/{play}.play").read_text().splitlines() if line in taken or not line.startswith("shot ")]
        last = max(i for i, line in enumerate(lines) if line in taken.values())
        run(lines[:last + 1], folder, SEEDS.get(play, 1))
        for name, (_, shot, *cut) in pages.items():
            save(name, f"{folder}/{shot}.png", *cut)
    views = {name: VIEWS[name] for name in wanted if name in VIEWS}
    if views:
        run([PHOTO_MODE] + [f'open View "{place}"\nwait 2\nshot {folder}/{name}.png' for name, (place, *_) in views.items()], folder)
        for name, (_, *cut) in views.items():
            save(name, f"{folder}/{name}.png", *cut)
