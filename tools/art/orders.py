"""What the home map shows of orders and rentals: the notes on the job board, its badge, the rental timer's bar."""
from PIL import ImageOps
from svg import *

piece = Atlas("orders")


def note(name, paper, pin):
    """Hangs on a wall that runs down to the right."""
    sheet = rect(2, 3, 22, 19, 2, "7B4B32", o=0.35) + rect(1, 2, 22, 19, 2, paper)
    writing = line("M5 11h14M5 16h9", INK, 1.4, o=0.35)
    piece(name, 26, 36, moved("skewY(26.57)", sheet + writing + disc(12, 4, 2.4, pin)))


def panel(name, top, bottom):
    piece(name, 112, 64, rect(3, 6, 106, 55, 27, INK) + rect(3, 3, 106, 54, 27, down(top, bottom), 4))


note("JobBoardPostIt", "FFFFFF", "E5533D")
note("JobBoardPostItYellow", "FFE27A", "E5533D")
note("JobBoardPostItBlue", "BFE8FA", "E5533D")
note("JobBoardEventPostIt", "C6A3F0", "FFCB45")
note("JobBoardEventPostItInactive", "AFA9BA", "7D7690")
panel("jobCountPanel", "FFFFFF", "FFF1D6")
panel("jobCountPanelGlow", "FFF3B0", "FFCB45")
panel("jobCountPanelEvent", "EBDDFF", "C6A3F0")

if wanted("bar_pale"):  # To be tinted.
    green = load("bar_fill")
    pale = ImageOps.autocontrast(green.convert("L")).point(lambda light: 128 + light // 2).convert("RGBA")
    pale.putalpha(green.getchannel("A"))
    save("orders", "bar_pale", pale)
