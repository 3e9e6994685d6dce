#!/usr/bin/env python3
"""Makes the short films of the sample content. Needed only to change one: the results are committed.

Needs librsvg2-bin and ffmpeg. Without arguments it makes all, else those named.
"""
import math
import subprocess
import sys
import tempfile
import xml.etree.ElementTree as ET
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

CONTENT = Path(__file__).resolve().parents[2] / "content"
RATE = 15


def draw(picture, width, target):
    subprocess.run(["rsvg-convert", "-w", str(width), "-o", target, picture], check=True)


def film(name, seconds, pictures, key_frames):
    """`pictures`: what ffmpeg makes the frames of; `key_frames`: the frames from one to the next."""
    target = CONTENT / f"videos/{name}.mp4"
    target.parent.mkdir(exist_ok=True)
    subprocess.run(["ffmpeg", "-loglevel", "error", "-y", *pictures, "-stream_loop", "-1", "-i", CONTENT / "audio/Mapbackground.ogg",
                    "-map", "[film]", "-map", "[music]", "-t", str(seconds), "-r", str(RATE),
                    "-c:v", "libx264", "-crf", "30", "-preset", "veryslow", "-g", str(key_frames), "-pix_fmt", "yuv420p",
                    "-c:a", "aac", "-b:a", "40k", "-ac", "1", "-movflags", "+faststart", "-bitexact", "-map_metadata", "-1",
                    target], check=True)
    print(target.stat().st_size, target)


def music(number, seconds):
    return f"[{number}:a]afade=out:st={seconds - 1.5}:d=1.5[music]"


def welcome(folder):
    """A boat passes the long bridge."""
    seconds = 8

    def frame(number):
        share = number / (RATE * seconds)
        picture = ET.parse(CONTENT / "resources/place/bridge.svg")
        moves = {
            "boat": (-170 + 500 * share, 2.5 * math.sin(share * 20)),
            "clouds": (30 * share, 0),
            "ripples": (6 * math.sin(share * 25), 0),
        }
        for part in picture.iter():
            if part.get("id") in moves:
                part.set("transform", "translate({:.2f} {:.2f})".format(*moves[part.get("id")]))
        file = folder / f"{number:03}.svg"
        picture.write(file)
        draw(file, 720, file.with_suffix(".png"))

    with ThreadPoolExecutor() as workers:
        list(workers.map(frame, range(RATE * seconds)))
    film("welcome", seconds, ["-framerate", str(RATE), "-i", folder / "%03d.png", "-filter_complex", "[0:v]null[film];" + music(1, seconds)], 250)


def pages(folder, name, shown, seconds):
    """Pictures with a title and a line of text, one after the other, coming slowly nearer."""
    each, fade = seconds / len(shown), 0.6
    inputs, chain = [], []
    for number, (place, title, text) in enumerate(shown):
        draw(CONTENT / f"resources/place/{place}.svg", 1440, folder / f"{place}.png")
        dots = "".join(f'<circle cx="{360 + 36 * (i - (len(shown) - 1) / 2)}" cy="1110" r="8" fill="{"#2C7D6C" if i == number else "#E5DFD2"}"/>'
                       for i in range(len(shown)))
        page = folder / f"page{number}.svg"
        page.write_text(f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 720 1280" width="720" height="1280">
<rect width="720" height="1280" fill="#F8F5EE"/>
<image href="{place}.png" width="720" height="800" preserveAspectRatio="xMidYMid slice"/>
<g font-family="WenQuanYi Micro Hei" text-anchor="middle"><text x="360" y="950" font-size="72" font-weight="bold" fill="#24302D">{title}</text>
<text x="360" y="1040" font-size="34" fill="#5C6965">{text}</text></g>{dots}</svg>''', "utf-8")
        draw(page, 1080, page.with_suffix(".png"))
        inputs += ["-loop", "1", "-framerate", str(RATE), "-t", str(each + fade), "-i", page.with_suffix(".png")]
        chain.append(f"[{number}:v]zoompan=z='1+0.0006*on':x='iw/2-(iw/zoom/2)':y='ih/3-(ih/zoom/3)':d=1:s=720x1280:fps={RATE}[p{number}]")
    last = "p0"
    for number in range(1, len(shown)):
        chain.append(f"[{last}][p{number}]xfade=duration={fade}:offset={number * each}[x{number}]")
        last = f"x{number}"
    chain.append(f"[{last}]null[film]")
    film(name, seconds, [*inputs, "-filter_complex", ";".join(chain) + ";" + music(len(shown), seconds)], RATE // 2)


def guide(folder):
    """How the app is used. A finger goes back and forth in it, so it has two key frames a second."""
    pages(folder, "GuideVideo", [
        ("bridge", "打开地图", "桥、街巷和老店，点一点就知道"),
        ("tea", "听一段故事", "走到哪里，讲解就跟到哪里"),
        ("garden", "选一条线路", "跟着它，慢慢逛完整座老城"),
        ("lanterns", "找到藏着的卡", "举起手机，人物就在您身边"),
        ("ferry", "出发吧", "枕溪在等您"),
    ], 30)


FILMS = {"welcome": welcome, "GuideVideo": guide}
for name, make in FILMS.items():
    if len(sys.argv) == 1 or name in sys.argv[1:]:
        with tempfile.TemporaryDirectory() as folder:
            make(Path(folder))
