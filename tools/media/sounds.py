#!/usr/bin/env python3
"""Makes the sounds of the sample content. Needed only to change one: the results are committed.

Needs python3-numpy, ffmpeg and espeak-ng. Without arguments it makes all, else those named.
"""
import subprocess
import sys
import tempfile
import wave
from pathlib import Path

import numpy as np

RATE = 44100
CONTENT = Path(__file__).resolve().parents[2] / "content"
# D major pentatonic, the scale of the guzheng
SCALE = {name: 293.66 * 2 ** (steps / 12) for name, steps in zip("dEfAbDefab", (0, 2, 4, 7, 9, 12, 14, 16, 19, 21))}
noise = np.random.default_rng(1)


def silence(seconds):
    return np.zeros(int(seconds * RATE))


def time(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def mix(*parts):
    """Parts are (start in seconds, sound)."""
    out = silence(max(start + len(sound) / RATE for start, sound in parts) + 0.001)
    for start, sound in parts:
        at = int(start * RATE)
        out[at:at + len(sound)] += sound
    return out


def fade(sound, begin=0.002, end=0.02):
    sound = sound.copy()
    a, b = int(begin * RATE), int(end * RATE)
    sound[:a] *= np.linspace(0, 1, a)
    sound[-b:] *= np.linspace(1, 0, b)
    return sound


def pluck(pitch, seconds=2.5, soft=0.5):
    """A plucked string: noise that runs round a loop and loses its edge at every turn."""
    period = int(RATE / pitch)
    turn = noise.uniform(-1, 1, period)
    for _ in range(int(1 + soft * 6)):
        turn = (turn + np.roll(turn, 1)) / 2
    turns = []
    for _ in range(int(seconds * RATE / period) + 1):
        turns.append(turn)
        turn = 0.996 * (0.55 * turn + 0.45 * np.roll(turn, 1))
    sound = np.concatenate(turns)[:int(seconds * RATE)]
    return fade(sound / (np.abs(sound).max() + 1e-9), 0.002, seconds / 3)


def bell(pitch, seconds=1.2, bright=1.0):
    t = time(seconds)
    partials = ((1, 1, 4), (2.76, 0.45 * bright, 7), (5.4, 0.2 * bright, 11))
    return fade(sum(level * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-t * decay) for ratio, level, decay in partials))


def flute(pitch, seconds):
    t = time(seconds)
    swell = np.sin(np.pi * np.minimum(1, t / seconds)) ** 0.7
    vibrato = 0.004 * np.sin(2 * np.pi * 4.6 * t) * np.minimum(1, t / 0.8)
    phase = 2 * np.pi * pitch * np.cumsum(1 + vibrato) / RATE
    return swell * (np.sin(phase) + 0.18 * np.sin(2 * phase) + 0.06 * np.sin(3 * phase))


def breath(seconds, low, high, peak=0.5):
    """Air that moves from one pitch to another."""
    count = int(seconds * RATE)
    t = np.linspace(0, 1, count)
    centre = low * (high / low) ** t
    phase = 2 * np.pi * np.cumsum(centre) / RATE
    slow = np.convolve(noise.normal(size=count), np.ones(60) / 60, "same")
    shape = np.where(t < peak, t / peak, (1 - t) / (1 - peak)) ** 1.5
    return slow * np.sin(phase) * shape * 6


def room(sound, seconds=1.4, wet=0.25, ring=False):
    """Reverberation. In a ring the tail comes back at the start, so that a loop has no seam."""
    t = time(seconds)
    tail = noise.normal(size=len(t)) * np.exp(-t * 5 / seconds)
    tail /= np.sqrt((tail ** 2).sum())
    length = len(sound) if ring else len(sound) + len(tail)
    wide = np.fft.irfft(np.fft.rfft(sound, length) * np.fft.rfft(tail, length), length)
    dry = np.pad(sound, (0, length - len(sound)))
    return dry * (1 - wet) + wide * wet


def melody(notes, beat, ring=1.2):
    return mix(*((i * beat, pluck(SCALE[note], ring)) for i, note in enumerate(notes)))


def music(tune, low, air, beat):
    """A loop of notes of SCALE; "-" holds, "." is silent. Low notes last two beats, the flute's four."""
    length = len(tune) * beat
    parts = [(0, silence(length))]
    parts += [(i * beat, 0.55 * pluck(SCALE[n], 3.2, 0.6)) for i, n in enumerate(tune) if n not in "-."]
    parts += [(i * beat * 2, 0.5 * pluck(SCALE[n] / 2, 4, 1)) for i, n in enumerate(low) if n not in "-."]
    parts += [(i * beat * 4, 0.10 * flute(SCALE[n], beat * 4.4)) for i, n in enumerate(air) if n not in "-."]
    whole = mix(*parts)
    count = int(length * RATE)
    rounds = np.pad(whole, (0, -len(whole) % count)).reshape(-1, count)
    return room(rounds.sum(axis=0), 2.5, 0.3, ring=True)


def background():
    tune = "A.b.D-b.A.f.E---" "f.A.b-A.f.E.d---" "D.e.f-e.D.b.A---" "b.A.f-E.f.A.d---"
    low = "d...A..." "d...f..." "A...d..." "E...d..."
    return music(tune, low, "..A.f.D.e.b.A.d.", 0.46)


def guide():
    """The guide's voice after a chime, in pinyin because the speaker reads few characters:
    欢迎来到枕溪古镇。您面前的这座石拱桥，叫长虹桥，建于明代，已有四百多年。清晨，桥洞和它的倒影合成一个圆，
    当地人说，那是枕溪的月亮。请沿着桥东的石阶慢慢走，听雨茶楼就在前面。"""
    text = ("huan1ying2 lai2dao4 zhen3xi1 gu3zhen4. nin2 mian4qian2 de5 zhe4 zuo4 shi2 gong3 qiao2, jiao4 chang2hong2 qiao2, "
            "jian4 yu2 ming2 dai4, yi3 you3 si4 bai3 duo1 nian2. qing1chen2, qiao2 dong4 he2 ta1 de5 dao4ying3 he2cheng2 yi2 ge4 yuan2, "
            "dang1di4 ren2 shuo1, na4 shi4 zhen3xi1 de5 yue4liang5. qing3 yan2zhe5 qiao2 dong1 de5 shi2jie1 man4man4 zou3, "
            "ting1yu3 cha2lou2 jiu4 zai4 qian2mian4.")
    with tempfile.NamedTemporaryFile(suffix=".wav") as file:
        subprocess.run(["espeak-ng", "-v", "cmn-latn-pinyin+f2", "-s", "150", "-p", "42", "-g", "2", "-w", file.name, text], check=True)
        raw = subprocess.run(["ffmpeg", "-loglevel", "error", "-i", file.name, "-af", "lowpass=6500,highpass=120", "-f", "f32le",
                              "-ac", "1", "-ar", str(RATE), "-"], check=True, capture_output=True).stdout
    voice = np.frombuffer(raw, np.float32).astype(float)
    chime = 0.35 * melody("dfA", 0.22)
    return room(mix((0, chime), (1.6, voice / np.abs(voice).max())), 0.7, 0.10)


def steps():
    tap = lambda: fade(np.convolve(noise.normal(size=int(0.07 * RATE)), np.ones(40) / 40, "same") * np.exp(-time(0.07) * 60)) * 5
    return mix((0, tap()), (0.32, 0.8 * tap()), (0.64, tap()), (0.96, 0.8 * tap()))


def drum(pitch, seconds=0.45):
    t = time(seconds)
    return fade(np.sin(2 * np.pi * pitch * (t + 0.02 * (1 - np.exp(-t * 30)))) * np.exp(-t * 11))


def click():
    t = time(0.06)
    return fade(0.5 * np.sin(2 * np.pi * 1500 * t) * np.exp(-t * 130) + 0.25 * np.sin(2 * np.pi * 3100 * t) * np.exp(-t * 220), 0.001)


EFFECTS = {
    "click": click,
    "Click": click,
    "exit": lambda: room(0.6 * melody("bf", 0.11, 0.5), 0.4),
    "gold": lambda: room(mix((0, 0.5 * bell(1976)), (0.08, 0.6 * bell(2637, 1.4))), 0.6),
    "view_figures": lambda: room(0.5 * melody("dEfAbDef", 0.055), 1),
    "explore_succeed": lambda: room(mix((0, 0.5 * melody("dfAD", 0.13)), (0.52, 0.35 * bell(1175, 1.6)), (0.6, 0.3 * bell(1760, 1.6))), 1),
    "automatic_open": lambda: room(mix((0, 0.5 * breath(0.5, 300, 900)), (0.3, 0.35 * bell(880))), 0.8),
    "start3": lambda: room(0.5 * melody("AbD", 0.16), 1),
    "timetable": lambda: mix(*((i * 0.25, 0.7 * click()) for i in range(4))),
    "barrier_appear": lambda: room(mix((0, 0.8 * drum(98, 0.9)), (0, 0.5 * breath(0.9, 120, 420, 0.8))), 1),
    "barrier_standby": lambda: 0.35 * music("....", "d.", "d", 0.5),
    "barrier_disappear": lambda: room(0.6 * breath(0.9, 600, 120, 0.15), 1),
    "ball_throw": lambda: 0.7 * breath(0.32, 350, 1100, 0.3),
    "ball_back": lambda: 0.6 * breath(0.32, 1000, 320, 0.7),
    "ball_bounceup": lambda: 0.9 * drum(150, 0.3),
    "bullet": lambda: mix((0, 0.6 * drum(420, 0.12)), (0, click())),
    "footstep": steps,
}
SOUNDS = {f"audio/{name}.ogg": make for name, make in EFFECTS.items()} | {
    "audio/Mapbackground.ogg": background,
    "resources/velmoria/StartUp/Start4.mp3": lambda: music("dfAbD-b-A---....", "d.A.d...", "A.d.", 0.42),
    "resources/velmoria/StartUp/Start3.mp3": lambda: music("D-bAf-E-d---....", "d.f.d...", "f.d.", 0.42),
    "resources/audio/bridge.mp3": guide,
}


def write(name, sound):
    target = CONTENT / name
    target.parent.mkdir(parents=True, exist_ok=True)
    if np.abs(sound).max() > 0.9:
        sound = sound * 0.9 / np.abs(sound).max()
    with tempfile.NamedTemporaryFile(suffix=".wav") as file:
        with wave.open(file.name, "wb") as out:
            out.setparams((1, 2, RATE, 0, "NONE", ""))
            out.writeframes((sound * 32767).astype("<i2").tobytes())
        codec = ["-c:a", "libvorbis", "-q:a", "1"] if name.endswith(".ogg") else ["-c:a", "libmp3lame", "-b:a", "40k", "-ar", "24000"]
        subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-i", file.name, *codec, "-bitexact", "-map_metadata", "-1", target], check=True)
    print(f"{target.stat().st_size:8} {len(sound) / RATE:6.2f} s  {name}")


for name, make in SOUNDS.items():
    if len(sys.argv) == 1 or Path(name).stem in sys.argv[1:]:
        write(name, make())
