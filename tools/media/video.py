#!/usr/bin/env python3
"""Makes the short video of the sample content: a boat passes the long bridge. Needed only to change it.

Needs librsvg2-bin and ffmpeg.
"""
import math
import subprocess
import tempfile
import xml.etree.ElementTree as ET
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

CONTENT = Path(__file__).resolve().parents[2] / "content"
RATE, SECONDS = 15, 8


def frame(folder, number):
    share = number / (RATE * SECONDS)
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
    subprocess.run(["rsvg-convert", "-w", "720", "-o", file.with_suffix(".png"), file], check=True)


with tempfile.TemporaryDirectory() as name:
    folder = Path(name)
    with ThreadPoolExecutor() as workers:
        list(workers.map(lambda number: frame(folder, number), range(RATE * SECONDS)))
    target = CONTENT / "videos/welcome.mp4"
    target.parent.mkdir(exist_ok=True)
    subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-framerate", str(RATE), "-i", folder / "%03d.png",
                    "-i", CONTENT / "audio/Mapbackground.ogg", "-t", str(SECONDS), "-af", "afade=out:st=6.5:d=1.5",
                    "-c:v", "libx264", "-crf", "30", "-preset", "veryslow", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "40k",
                    "-ac", "1", "-movflags", "+faststart", "-bitexact", "-map_metadata", "-1", target], check=True)
    print(target.stat().st_size, target)
