"""Sprites/Sky: the morning sky with its clouds, which covers the ways between scenes."""
import base64
import os
import subprocess
import tempfile

HERE = os.path.dirname(os.path.abspath(__file__))
WIDTH, HEIGHT = 800, 1200
# (cloud, middle, width, opacity), from the farthest to the nearest
CLOUDS = [("CloudLong", (250, 985), 210, .55), ("CloudSmall", (610, 925), 190, .6), ("CloudRound", (90, 800), 330, .8),
          ("CloudLong", (690, 655), 430, .9), ("CloudSmall", (250, 505), 300, .9), ("CloudRound", (640, 215), 560, 1),
          ("CloudLong", (85, 110), 520, 1)]


def cloud(name, folder):
    """Its picture on a clear ground, as part of an address."""
    out = os.path.join(folder, name + ".png")
    if not os.path.exists(out):
        subprocess.run(["blender", "-b", "-t", "3", "-P", os.path.join(HERE, "preview.py"), "--", out, "--clear", "--size",
                        "640x400", "--samples", "64", name], check=True, stdout=subprocess.DEVNULL)
    with open(out, "rb") as file:
        return base64.b64encode(file.read()).decode()


with tempfile.TemporaryDirectory() as folder:
    clouds = "".join(
        f'<image x="{x - w / 2}" y="{y - w * .3125}" width="{w}" height="{w * .625}" opacity="{shows}" '
        f'xlink:href="data:image/png;base64,{cloud(name, folder)}"/>' for name, (x, y), w, shows in CLOUDS)
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{WIDTH}" height="{HEIGHT}">'
           '<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="#7fc8f2"/><stop offset=".5" stop-color="#bfe6f7"/>'
           '<stop offset=".74" stop-color="#f0f2ea"/><stop offset=".95" stop-color="#ffe7cf"/></linearGradient></defs>'
           f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/>{clouds}</svg>')
    out = os.path.join(HERE, "..", "assets", "Sprites", "Sky.png")
    subprocess.run(["rsvg-convert", "--unlimited", "-o", out], input=svg.encode(), check=True)
