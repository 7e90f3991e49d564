"""How loud sounds are on headphones and on a phone, whose small speaker lacks the lows.

    python3 tools/art/listen.py                        all sounds of the game, the loudest first
    SOUND=play.wav ./play-through; python3 tools/art/listen.py play.wav         ten minutes of play

"loudest" is the loudest 0.4 seconds in LUFS, "whole" the average in LUFS as of a song, "peak" the true peak in dB.
"""
import re, subprocess, sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

PHONE = "highpass=550:poles=1,highpass=550:width_type=q:width=1,"  # -3 dB at 550 Hz, 18 dB less for each octave below.


def measure(path, speaker=""):
    """(seconds, loudest, whole, peak)"""
    log = subprocess.run(
        [
            "ffmpeg",
            "-hide_banner",
            "-nostdin",
            "-i",
            path,
            "-af",
            f"{speaker}apad=pad_dur=0.4,ebur128=peak=true",
            "-f",
            "null",
            "-",
        ],
        capture_output=True,
        text=True,
        check=True,
    ).stderr
    hours, minutes, seconds = map(float, re.search(r"Duration: (\d+):(\d+):([\d.]+)", log).groups())
    every = lambda value: [float(number) for number in re.findall(value + r": *(-?[\d.]+|-inf)", log)]
    return hours * 3600 + minutes * 60 + seconds, max(every(" M")), every(" I")[-1], every("Peak")[-1]


paths = [Path(name) for name in sys.argv[1:]] or sorted(
    Path(__file__).resolve().parents[2].glob("content/embedded/sounds/*.mp3")
)
with ThreadPoolExecutor() as pool:
    rows = [
        (path.stem.removeprefix("sfx_"), *both)
        for path, *both in zip(paths, pool.map(measure, paths), pool.map(lambda path: measure(path, PHONE), paths))
    ]
print(f"{'':22}{'seconds':>9}{'loudest':>9}{'whole':>8}{'peak':>8}   on a phone:{'loudest':>9}{'whole':>8}{'lost':>7}")
for name, (seconds, loudest, whole, peak), (_, phoneLoudest, phoneWhole, _) in sorted(rows, key=lambda row: -row[1][1]):
    print(
        f"{name:22}{seconds:9.2f}{loudest:9.1f}{whole:8.1f}{peak:8.1f}{phoneLoudest:23.1f}{phoneWhole:8.1f}{loudest - phoneLoudest:7.1f}"
    )
