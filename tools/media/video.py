#!/usr/bin/env python3
"""Makes the films, which name no town. Needed only to change one: the results are committed.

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
    ("guide_map", "看地图", "街巷和名胜都在地图上", "点一点，就能了解"),
    ("guide_story", "听讲解", "走到哪里，讲解就跟到哪里", "手机放进口袋，听着就好"),
    ("guide_route", "走线路", "选一条喜欢的线路", "跟着它，逛完整座老城"),
]


def guide(share):
    """One scene after the other slides in; the first and the last moments belong to the title."""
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
    cover = f'<g opacity="{min(1, 2 * title):.2f}"><rect width="720" height="1280" fill="#2C7D6C"/>{text(600, 84, "三步逛老城", "#fff", "bold")}{text(690, 36, "走到哪里，讲到哪里", "#E2EFEA")}</g>'
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="720" height="1280" viewBox="0 0 720 1280" font-family="WenQuanYi Micro Hei">'
            f'<defs>{drawn}</defs><rect width="720" height="1280" fill="#F8F5EE"/>{"".join(parts)}{dots}{cover if title else ""}</svg>')


FONT = 'font-family="WenQuanYi Micro Hei" text-anchor="middle"'


def inside(name):
    """The drawing itself, without its outer element."""
    drawn = (CONTENT / name).read_text()
    return drawn[drawn.index(">", drawn.index("<svg")) + 1:drawn.rindex("</svg>")]


def smooth(share):
    share = min(1, max(0, share))
    return share * share * (3 - 2 * share)


def morning(share):
    """From the sky down to the water, where a boat passes."""
    town = inside("ui/background_start.svg").replace("translate(250 1390)", f"translate({120 + 260 * share:.1f} {1390 + 3 * math.sin(share * 30):.1f})")
    top = 290 * smooth(share * 1.2)
    words = smooth((share - 0.1) * 5) * smooth((0.95 - share) * 8)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="720" height="1280" viewBox="0 {top:.1f} 750 1333">{town}'
            f'<g {FONT} opacity="{words:.2f}" fill="#24302D"><text x="375" y="{top + 160:.1f}" font-size="96" font-weight="bold">早安，老城</text>'
            f'<text x="375" y="{top + 226:.1f}" font-size="36" fill="#5C6965">不赶时间，慢慢走</text></g></svg>')


def curve(share, *points):
    """A place on the curve that these four points describe."""
    weights = [(1 - share) ** 3, 3 * share * (1 - share) ** 2, 3 * share ** 2 * (1 - share), share ** 3]
    return tuple(sum(w * p[axis] for w, p in zip(weights, points)) for axis in (0, 1))


# A way along the town's canal, and what is told at three of its places
WAY = ([curve(0.7 - i / 20, (320, 507), (400, 800), (240, 1013), (400, 1333)) for i in range(14)] +
       [curve(i / 30, (320, 507), (720, 373), (827, 160), (1323, 427)) for i in range(11)])
STOPS = [(0.14, "码头", "从水上进城，最是清净"), (0.46, "石桥", "船从桥下过，抬头看石雕"), (0.8, "茶楼", "上岸坐坐，喝一碗茶")]


def walk(share):
    """Somebody follows a line, and the guide speaks at each station."""
    steps = [math.dist(a, b) for a, b in zip(WAY, WAY[1:])]
    left = sum(steps) * smooth(share * 1.1)
    for (a, b), length in zip(zip(WAY, WAY[1:]), steps):
        if left <= length:
            break
        left -= length
    x, y = (p + (q - p) * min(1, left / length) for p, q in zip(a, b))
    line = " ".join(f"{p:.1f},{q:.1f}" for p, q in WAY)
    cards = ""
    for at, heading, words in STOPS:
        shown = smooth((share - at + 0.1) * 12) * smooth((at + 0.18 - share) * 12)
        if shown:
            cards += (f'<g transform="translate(0 {60 * (1 - shown):.1f})" opacity="{shown:.2f}"><rect x="40" y="1020" width="640" height="200" rx="24" fill="#fff"/>'
                      f'<circle cx="128" cy="1120" r="48" fill="#E2EFEA"/><path d="M112 1096l40 24-40 24z" fill="#2C7D6C"/>'
                      f'<text x="210" y="1106" font-size="44" font-weight="bold" fill="#24302D">{heading}</text><text x="210" y="1164" font-size="32" fill="#5C6965">{words}</text></g>')
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="720" height="1280" viewBox="0 0 720 1280" font-family="WenQuanYi Micro Hei"><rect width="720" height="1280" fill="#EFE7D3"/>'
            f'<svg x="-560" y="0" width="1830" height="1280" viewBox="0 0 686 480">{inside("resources/figure/town_day.svg")}</svg>'
            f'<polyline points="{line}" fill="none" stroke="#2C7D6C" stroke-width="14" stroke-linejoin="round" stroke-linecap="round" stroke-dasharray="2 26"/>'
            f'<circle cx="{x:.1f}" cy="{y:.1f}" r="40" fill="#2C7D6C" opacity="0.2"/><circle cx="{x:.1f}" cy="{y:.1f}" r="20" fill="#2C7D6C" stroke="#fff" stroke-width="6"/>'
            f'<rect width="720" height="136" fill="#fff"/><text x="360" y="88" font-size="44" font-weight="bold" fill="#24302D" text-anchor="middle">走到哪里，讲到哪里</text>{cards}</svg>')


# File: picture of each moment, seconds, frames a second
FILMS = {"videos/welcome": (boat, 8, 15), "videos/GuideVideo": (guide, 30, 12),
         "videos/cgvideo": (morning, 8, 12), "resources/video/guide": (walk, 12, 12)}


def make(name):
    draw, seconds, rate = FILMS[name]
    with tempfile.TemporaryDirectory() as folder, ThreadPoolExecutor(4) as workers:
        def frame(number):
            file = Path(folder) / f"{number:03}.svg"
            file.write_text(draw(number / (rate * seconds)))
            subprocess.run(["rsvg-convert", "-w", "720", "-o", file.with_suffix(".png"), file], check=True)

        list(workers.map(frame, range(rate * seconds)))
        target = CONTENT / f"{name}.mp4"
        target.parent.mkdir(exist_ok=True)
        # Two key frames a second, since visitors also seek back
        subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-framerate", str(rate), "-i", f"{folder}/%03d.png",
                        "-stream_loop", "-1", "-i", CONTENT / "audio/Mapbackground.ogg", "-t", str(seconds), "-af", f"afade=out:st={seconds - 1.5}:d=1.5",
                        "-c:v", "libx264", "-crf", "30", "-preset", "veryslow", "-g", str(rate // 2), "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "40k",
                        "-ac", "1", "-movflags", "+faststart", "-bitexact", "-map_metadata", "-1", target], check=True)
        print(target.stat().st_size, target)


for name in sys.argv[1:] or FILMS:
    make(name)
