#!/usr/bin/env python3
"""Makes the films of the sample content. Needed only to change one: the results are committed.

Needs librsvg2-bin, ffmpeg and fonts-wqy-microhei. Without arguments it makes all, else those named.
"""
import math
import subprocess
import sys
import tempfile
import xml.etree.ElementTree as ET
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

CONTENT = Path(__file__).resolve().parents[2] / "content"


def boat(share):
    """A boat passes the long bridge."""
    picture = ET.parse(CONTENT / "resources/place/bridge.svg")
    moves = {
        "boat": (-170 + 500 * share, 2.5 * math.sin(share * 20)),
        "clouds": (30 * share, 0),
        "ripples": (6 * math.sin(share * 25), 0),
    }
    for part in picture.iter():
        if part.get("id") in moves:
            part.set("transform", "translate({:.2f} {:.2f})".format(*moves[part.get("id")]))
    return ET.tostring(picture.getroot(), encoding="unicode")


# What the app can do: picture, heading and two lines each
SCENES = [
    ("guide_map", "看地图", "桥、街巷和名胜都在地图上", "点一点，就能了解"),
    ("guide_story", "听讲解", "走到哪里，讲解就跟到哪里", "手机放进口袋，听着就好"),
    ("guide_route", "走线路", "选一条喜欢的线路", "跟着它，逛完整座老城"),
]


def guide(share):
    """One scene after the other slides in; the first and the last moments belong to the name."""
    family = (CONTENT / "ui/guide.svg").read_text()
    drawn = family[family.index("<defs>"):family.rindex("</svg>")]
    at = share * len(SCENES) - 0.5  # the scene in the middle, counted from 0

    def place(number):
        away = number - at
        step = min(1, max(0, (abs(away) - 0.44) / 0.12))
        return math.copysign(step * step * (3 - 2 * step), away) * 720

    def text(y, size, words, colour="#24302D", weight="normal"):
        return f'<text x="360" y="{y}" font-size="{size}" font-weight="{weight}" fill="{colour}" text-anchor="middle">{words}</text>'

    parts = []
    for number, (picture, heading, first, second) in enumerate(SCENES):
        x = place(number)
        if abs(x) >= 720:
            continue
        sway = 6 * math.sin(share * 40 + number)
        parts.append(f'<g transform="translate({x:.1f} 0)"><circle cx="360" cy="250" r="56" fill="#2C7D6C"/>{text(270, 56, number + 1, "#fff", "bold")}'
                     f'<svg x="30" y="{400 + sway:.1f}" width="660" height="310" viewBox="0 0 460 216"><use href="#{picture}"/></svg>'
                     f'{text(850, 68, heading, weight="bold")}{text(940, 36, first, "#5C6965")}{text(996, 36, second, "#5C6965")}</g>')
    dots = "".join(f'<circle cx="{320 + 40 * i}" cy="1120" r="{12 if round(at) == i else 8}" fill="{"#2C7D6C" if round(at) == i else "#D8D5CB"}"/>'
                   for i in range(len(SCENES)))
    title = max(0, 1 - abs(share) * 14) + max(0, 1 - abs(1 - share) * 14)
    cover = f'<g opacity="{min(1, 2 * title):.2f}"><rect width="720" height="1280" fill="#2C7D6C"/>{text(600, 84, "三步逛枕溪", "#fff", "bold")}{text(690, 36, "青岚阅苑陪您走一走", "#E2EFEA")}</g>'
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="720" height="1280" viewBox="0 0 720 1280" font-family="WenQuanYi Micro Hei">'
            f'<defs>{drawn}</defs><rect width="720" height="1280" fill="#F8F5EE"/>{"".join(parts)}{dots}{cover if title else ""}</svg>')


# Name: picture of each moment, seconds, frames a second
FILMS = {"welcome": (boat, 8, 15), "GuideVideo": (guide, 30, 12)}


def make(name):
    draw, seconds, rate = FILMS[name]
    with tempfile.TemporaryDirectory() as folder, ThreadPoolExecutor(4) as workers:
        def frame(number):
            file = Path(folder) / f"{number:03}.svg"
            file.write_text(draw(number / (rate * seconds)))
            subprocess.run(["rsvg-convert", "-w", "720", "-o", file.with_suffix(".png"), file], check=True)

        list(workers.map(frame, range(rate * seconds)))
        target = CONTENT / f"videos/{name}.mp4"
        target.parent.mkdir(exist_ok=True)
        subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-framerate", str(rate), "-i", f"{folder}/%03d.png",
                        "-stream_loop", "-1", "-i", CONTENT / "audio/Mapbackground.ogg", "-t", str(seconds), "-af", f"afade=out:st={seconds - 1.5}:d=1.5",
                        "-c:v", "libx264", "-crf", "30", "-preset", "veryslow", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "40k",
                        "-ac", "1", "-movflags", "+faststart", "-bitexact", "-map_metadata", "-1", target], check=True)
        print(target.stat().st_size, target)


for name in sys.argv[1:] or FILMS:
    make(name)
