"""The short films: a splash with the title; the opening, a flight from the folk of the island up to the whole whale; and a few
calm seconds beside the whale, for which players are rewarded.

Runs in plain Python, which starts Blender for the frames of the last two:
    ./art/make film                               all
    /usr/bin/python3 art/film.py calm             one
    /usr/bin/python3 art/film.py still calm 5     one frame of a film, at that second, to look at
"""
import os
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from kit.sound import WORLD, Mix, whale_song

HERE = os.path.dirname(os.path.abspath(__file__))
ASSETS = os.path.join(HERE, "..", "assets")
VIDEO = ["-c:v", "libx264", "-preset", "slow", "-pix_fmt", "yuv420p", "-movflags", "+faststart", "-map_metadata", "-1"]
PACE = 24
ISLAND_PACE = 16


def blender(*order):
    subprocess.run(["blender", "-b", "-t", "2", "--python-exit-code", "1", "-P", os.path.join(HERE, "stage.py"), "--", *map(str, order)], check=True,
                   stdout=subprocess.DEVNULL)


def encode(frames, out, pace, sound, quality, *picture):
    subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-framerate", str(pace), "-i", os.path.join(frames, "%04d.png"), *sound,
                    *picture, *VIDEO, "-crf", str(quality), "-c:a", "aac", "-b:a", "96k", "-shortest", out], check=True)
    print(f"{os.path.basename(out):20} {os.path.getsize(out) // 1024:5} KB")


def render(which, folder, seconds):
    half = seconds * ISLAND_PACE // 2
    with ThreadPoolExecutor() as pool:
        list(pool.map(lambda part: blender(which, folder, *part), ((1, half), (half + 1, 2 * half))))


def splash(folder):
    """The title drops in, bounces once and glows on a soft sky."""
    import base64
    with open(os.path.join(ASSETS, "Sprites", "Title.png"), "rb") as file:
        title = base64.b64encode(file.read()).decode()
    for k in range(60):
        t = k / PACE
        fall = min(1, t / .45)
        y = -420 * (1 - fall) ** 2 if fall < 1 else -46 * max(0, 1 - ((t - .66) / .21) ** 2)
        squash = 1 + .07 * max(0, 1 - abs(t - .47) / .07) + .03 * max(0, 1 - abs(t - .9) / .06)
        light = min(1, t / .3) * min(1, max(0, (2.5 - t) / .25))
        waves = "".join(f'<path d="M0 {q}Q67 {q - 22} 135 {q}T270 {q}T405 {q}T540 {q}T675 {q}T810 {q}V980H0z" fill="{c}" '
                        f'transform="translate({-135 + 60 * (t * v % 1) - 30} 0)"/>' for q, c, v in
                        ((690, "#8fd0ee", .3), (740, "#6cbfdf", -.4), (800, "#55b4d3", .35)))
        svg = (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="540" height="960">'
               f'<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="#bfe6f7"/><stop offset="1" stop-color="#fdf0d8"/></linearGradient></defs>'
               f'<rect width="540" height="960" fill="#fffaf0"/><g opacity="{light:.3f}"><rect width="540" height="960" fill="url(#s)"/>{waves}'
               f'<g transform="translate(270 {610 + y:.1f}) scale({squash:.3f} {2 - squash:.3f})">'
               f'<image x="-215" y="-230" width="430" height="215" xlink:href="data:image/png;base64,{title}"/></g></g></svg>')
        subprocess.run(["rsvg-convert", "--unlimited", "-o", os.path.join(folder, f"{k + 1:04}.png")], input=svg.encode(), check=True)
    encode(folder, os.path.join(ASSETS, "Videos", "Splash.mp4"), PACE,
           ["-i", os.path.join(ASSETS, "Sound", "Unlock.ogg")], 23, "-filter_complex", "[1:a]adelay=430|430,apad[a]", "-map", "0:v", "-map", "[a]")


def opening(folder):
    render("opening", folder, 12)
    music = ["-i", os.path.join(ASSETS, "Sprites", "Title.png"), "-i", os.path.join(ASSETS, "Music", "MainThemeIntro.ogg"),
             "-i", os.path.join(ASSETS, "Music", "MainTheme.ogg")]
    picture = ["-filter_complex",
               "[0:v]fade=in:0:10,fade=out:st=11.4:d=0.6:color=0xfffaf0[film];"
               "[1:v]scale=500:-1,format=rgba,loop=-1:1,fps=16,trim=duration=12,fade=in:st=8.6:d=0.7:alpha=1,fade=out:st=11.4:d=0.5:alpha=1[title];"
               "[film][title]overlay=20:'90+30*pow(max(0,1-(t-8.6)/.8),2)':shortest=1[v];"
               "[2:a]areverse,atrim=start=0.5,areverse,asetpts=N/SR/TB[intro];[intro][3:a]concat=n=2:v=0:a=1,atrim=duration=12,afade=out:st=10.8:d=1.2[a]", "-map", "[v]", "-map", "[a]"]
    encode(folder, os.path.join(ASSETS, "Videos", "Opening.mp4"), ISLAND_PACE, music, 25, *picture)


def calm(folder):
    render("calm", folder, 7)
    call = os.path.join(folder, "call")
    Mix(3).add(whale_song()).add(whale_song(165, 250, 1.6), 1.1, .4).room(.5, .5).save(call, loud=WORLD - 3, steady=False)
    sound = ["-i", os.path.join(ASSETS, "Sound", "Waves.ogg"), "-i", call + ".ogg"]
    mix = "[2:a]adelay=1500|1500,volume=0.5[call];[1:a][call]amix=inputs=2:duration=first:normalize=0,atrim=duration=7,afade=in:d=0.5,afade=out:st=6:d=1[a]"
    encode(folder, os.path.join(ASSETS, "Videos", "Calm.mp4"), ISLAND_PACE, sound, 25, "-filter_complex", mix, "-map", "0:v", "-map", "[a]")


FILMS = {"splash": splash, "opening": opening, "calm": calm}

if __name__ == "__main__":
    os.makedirs(os.path.join(ASSETS, "Videos"), exist_ok=True)
    if sys.argv[1:2] == ["still"]:
        frame = int(float(sys.argv[3]) * ISLAND_PACE)
        blender(sys.argv[2], os.path.abspath("out"), frame, frame)
        print(f"out/{frame:04}.png")
    else:
        for name in sys.argv[1:] or FILMS:
            with tempfile.TemporaryDirectory() as frames:
                FILMS[name](frames)
