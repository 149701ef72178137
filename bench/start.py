#!/usr/bin/env python3
"""bench/start.py PROGRAM… [--runs N]: how long the game takes from its start until the player sees the base.

Several programs take turns, so that a busy machine treats them alike: an older build beside a newer one, or Battle for
Wesnoth (/usr/games/wesnoth), until its menu is drawn. Each player starts for the second time. Without a display:
xvfb-run -a -s "-screen 0 1280x720x24" bench/start.py …
"""
import os
import statistics
import subprocess
import sys
import tempfile
import time

# Lines that the log has in this order when the base or menu is visible. A test reads the next line, too.
BASE = "Level with index 1 was loaded", "Loading screen setting active: False"  # also closes to register
MENU = "[title_screen] impl_draw_background", "[title_screen] impl_draw_foreground"
LONGEST = 60  # seconds


def start(program, data):
    """Returns the seconds until the last line, the seconds of processor time and the memory in MB."""
    os.makedirs(data, exist_ok=True)
    log = os.path.join(data, "log.txt")
    known = os.path.getsize(log) if os.path.exists(log) else 0
    is_peer = os.path.basename(program).startswith("wesnoth")
    arrived, shown = MENU if is_peer else BASE
    options = ["--userdata-dir", data, "--windowed", "-r", "1280x720", "--log-debug=gui/draw"] if is_peer else \
        ["--data", data, "--start", "late"]
    began = time.monotonic()
    game = subprocess.Popen([program, *options], stdout=subprocess.DEVNULL,
                            stderr=open(log, "a") if is_peer else subprocess.DEVNULL)
    try:
        while time.monotonic() - began < LONGEST:
            time.sleep(0.002)
            if not os.path.exists(log) or os.path.getsize(log) <= known:
                continue
            with open(log, encoding="utf-8", errors="replace") as text:
                text.seek(known)
                if shown in text.read().partition(arrived)[2]:
                    break
        else:
            raise SystemExit(f"{program} did not arrive.")
        seconds = time.monotonic() - began
        with open(f"/proc/{game.pid}/stat") as facts:
            times = facts.read().rsplit(")", 1)[1].split()
        with open(f"/proc/{game.pid}/status") as facts:
            memory = next(int(line.split()[1]) for line in facts if line.startswith("VmRSS"))
        return seconds, (int(times[11]) + int(times[12])) / os.sysconf("SC_CLK_TCK"), memory / 1024
    finally:
        game.kill()
        game.wait()


def main(words):
    runs = 7
    if "--runs" in words:
        place = words.index("--runs")
        runs = int(words[place + 1])
        del words[place:place + 2]
    if not words:
        raise SystemExit(__doc__)
    with tempfile.TemporaryDirectory() as folder:
        players = {program: os.path.join(folder, str(i)) for i, program in enumerate(words)}
        for program, data in players.items():
            start(program, data)  # the first time, which registers the player
        results = {program: [] for program in words}
        for _ in range(runs):
            for program, data in players.items():
                results[program].append(start(program, data))
    print(f"{'':60} s best  median   s cpu      MB")
    for program, each in results.items():
        clock, cpu, memory = zip(*each)
        print(f"{program:60} {min(clock):6.2f} {statistics.median(clock):7.2f} {min(cpu):7.2f} "
              f"{statistics.median(memory):7.0f}")


main(sys.argv[1:])
