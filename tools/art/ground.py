"""Paints the ground of the farm: meadow, roads, trodden paths, water, puddles, bridges, and the woods around the land.
All that has a place runs as content/assets/map/farm.json says, in cells."""
import glob, json
import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from atlas import trimmed
from grass import blossom, clover, clump, molehill
from sprites import CONTENT as content

out = content / "assets/textures/mobile/landscape"
plan = json.load(open(f"{content}/assets/map/farm.json"))
P = plan["picture"]
W, H = P["width"], P["height"]
rng = np.random.default_rng(7)
rgb = lambda h: np.array([int(h[i : i + 2], 16) for i in (0, 2, 4)], np.float32)
X, Y = np.meshgrid(np.arange(W, dtype=np.float32) + P["x"], np.arange(H, dtype=np.float32) + P["y"])
ROW = X / 100 - Y / 50
COL = X / 100 + Y / 50


def smooth(a, b, v):
    t = np.clip((v - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def noise(size, seed):
    """soft noise from -1 to 1, with hills of that many points, twice as wide as high like all that lies on the ground"""
    r = np.random.default_rng(seed)
    g = r.uniform(0, 255, (max(4, int(H / size * 2)), max(4, int(W / size)))).astype(np.uint8)
    return np.asarray(Image.fromarray(g).resize((W, H), Image.BICUBIC), np.float32) / 127.5 - 1


def distance(lines, row, col):
    """to the middle of the nearest line, less half its width: below 0 on it; in cells"""
    best = np.full(row.shape, 99, np.float32)
    for line in lines:
        p = [np.array(q, np.float32) for q in line["points"]]
        round = line.get("round", 0.6)
        for i in range(len(p) - 2, 0, -1):  # corners become curves
            a, b, c = p[i - 1 : i + 2]
            u, v = [b + (q - b) * min(0.5, round / float(np.hypot(*(q - b)))) for q in (a, c)]
            p[i : i + 1] = [u * (1 - t) ** 2 + b * 2 * t * (1 - t) + v * t * t for t in np.linspace(0, 1, 7)]
        for a, b in zip(p, p[1:]):
            d = b - a
            n = float(d @ d)
            if n < 1e-9:
                continue
            t = np.clip(((row - a[0]) * d[0] + (col - a[1]) * d[1]) / n, 0, 1)
            np.minimum(best, np.hypot(row - a[0] - t * d[0], col - a[1] - t * d[1]) - line["width"] / 2, out=best)
    return best


def near(lines, margin=1.2):
    """where to look closely: distance() on an eighth of the points, then only what is near"""
    c = distance(lines, ROW[::8, ::8], COL[::8, ::8]) < margin
    return np.kron(c, np.ones((8, 8), bool))[:H, :W]


def signed(lines):
    full = np.full((H, W), 9, np.float32)
    m = near(lines)
    full[m] = distance(lines, ROW[m], COL[m])
    return full


def at(field, r, c):
    x, y = int((r + c) * 50 - P["x"]), int((c - r) * 25 - P["y"])
    return field[y, x] if 0 <= x < W and 0 <= y < H else 9


def put(img, mask, color):
    img += (color - img) * mask[..., None]


# ---- meadow: one green that drifts a little
img = np.empty((H, W, 3), np.float32)
img[:] = rgb("9AD569")
big, mid = noise(900, 1), noise(260, 2)
put(img, np.clip(big * 0.9 + mid * 0.35, 0, 1) * 0.42, rgb("ACDE70"))
put(img, np.clip(-big * 0.9 - mid * 0.35, 0, 1) * 0.40, rgb("86C85F"))
put(img, smooth(0.35, 0.75, noise(120, 3) * 0.6 + mid * 0.6) * 0.28, rgb("7FC25B"))
# what grows there in patches of several cells: clover, tall grass, flowers
ragged = noise(46, 20) * 0.13 + noise(20, 24) * 0.07
bent = [
    np.clip(np.arange(n).reshape(shape) + noise(190, seed) * reach, 0, n - 1).astype(np.int32)
    for n, shape, seed, reach in ((H, (-1, 1), 26, 60), (W, (1, -1), 27, 120))
]


def patches(size, seed, least):
    return smooth(least, least + 0.16, noise(size, seed)[bent[0], bent[1]] + ragged)


yard = smooth(
    0.5, -2, np.maximum(np.abs(ROW + 20) - 11, np.abs(COL - 47) - 9)
)  # where the first buildings stand, someone mows
cloverLand = patches(330, 21, 0.36)
tallLand = patches(340, 22, 0.36) * (1 - cloverLand) * (1 - yard)
flowerLand = patches(300, 23, 0.26) * (1 - cloverLand)
put(img, cloverLand * 0.5, rgb("7CC462"))
put(img, tallLand * 0.55, rgb("A9D765"))
put(img, flowerLand * (1 - tallLand) * 0.28, rgb("B5E27C"))
fine = noise(14, 4)
img *= 1 + fine[..., None] * 0.008

# ---- roads: a bed of sand with round stones, and grass that grows over its edge
wobble = noise(60, 5) * 0.07 + noise(22, 6) * 0.035
road = signed(plan["roads"]) + wobble
put(img, smooth(0.30, 0.02, road) * 0.42, rgb("79B954"))  # trodden grass
put(img, smooth(0.035, -0.03, road), rgb("DDB67F"))
m = road < 0.12
r, c = ROW[m] * 4, COL[m] * 4
i0, j0 = np.floor(r), np.floor(c)
best = np.full(r.shape, 9, np.float32)
who = np.zeros(r.shape)
dx = np.zeros(r.shape, np.float32)
dy = dx.copy()
h = lambda i, j, k: np.modf(np.abs(np.sin(i * 127.1 + j * 311.7 + k * 74.7) * 43758.5453))[0]
for a in (-1, 0, 1):
    for b in (-1, 0, 1):
        i, j = i0 + a, j0 + b
        pr = i + 0.5 + (h(i, j, 1) - 0.5) * 0.42
        pc = j + 0.5 + (h(i, j, 2) - 0.5) * 0.42
        s = 0.40 + 0.11 * h(i, j, 3)
        d = np.hypot(r - pr, c - pc) / s
        k = d < best
        best[k] = d[k]
        who[k] = h(i, j, 4)[k]
        dx[k] = ((r - pr) + (c - pc))[k]
        dy[k] = ((c - pc) - (r - pr))[k]
stone = (rgb("F3D29C") * (1 - who[:, None]) + rgb("E6BC84") * who[:, None]).astype(np.float32)
light = np.clip(-(dx * 0.55 + dy * 0.8), -1, 1)[:, None]
stone = stone * (1 + 0.075 * light)
cover = smooth(1.02, 0.82, best) * smooth(-0.02, -0.12, road[m])
shade = smooth(1.35, 0.9, best) * smooth(0.0, -0.1, road[m]) * 0.22
px = img[m]
px += (rgb("B98A63") - px) * shade[:, None]
px += (stone - px) * cover[:, None]
img[m] = px
put(
    img, smooth(0.03, -0.02, road) * smooth(-0.20, -0.0, road) * 0.16, rgb("8A6A4A")
)  # the grass throws a little shadow on it

# ---- paths: where people walk, the grass gives way to sand
worn = noise(34, 30) * 0.10 + noise(13, 31) * 0.07
path = signed(plan["paths"]) + worn
for line in plan["paths"]:
    for r, c in line["points"][0], line["points"][-1]:
        if at(road, r, c) > 0.4:  # In the grass they narrow, and are lost.
            path += 0.5 * smooth(2.4, 0, np.hypot(ROW - r, COL - c))
onGrass = smooth(0.0, 0.06, road)
put(img, smooth(0.42, 0.05, path) * onGrass * 0.45, rgb("A5CF69"))
put(img, smooth(0.10, -0.12, path) * onGrass * 0.9, rgb("D9BC82"))
put(img, smooth(-0.02, -0.2, path) * onGrass * 0.5, rgb("E8CF9B"))
put(img, smooth(0.06, -0.02, path) * smooth(-0.12, -0.02, path) * onGrass * 0.35, rgb("A98F5C"))
pebbles = smooth(0.62, 0.7, noise(9, 32)) * smooth(0.05, -0.08, path) * onGrass
put(img, pebbles * 0.55, rgb("F6E3BC"))

# ---- puddles: a wet rim, and the sky in them. They lie outside the land, or things would stand in them
puddle = signed(plan["puddles"]) + noise(64, 33) * 0.12 + noise(26, 34) * 0.05
put(img, smooth(0.30, 0.06, puddle) * 0.6, rgb("A5B866"))
put(img, smooth(0.15, 0.05, puddle) * 0.95, rgb("C9A271"))
put(img, smooth(0.05, 0.0, puddle), rgb("9A7A58"))
glass = smooth(0.0, -0.05, puddle)
put(img, glass, rgb("86C4DC"))
put(img, smooth(-0.06, -0.16, puddle), rgb("A9DDF5"))
put(
    img,
    smooth(-0.08, -0.14, puddle) * smooth(0.35, 0.75, np.sin((X + Y * 2.2) * 0.06 + noise(60, 35))) * 0.8,
    rgb("E4F7FD"),
)

# ---- water: lower than the meadow, so its far bank shows
waves = noise(90, 8) * 0.10 + noise(30, 9) * 0.03
water = signed(plan["water"]) + waves
lift = 9
upper = np.full_like(water, 9)
upper[lift:] = water[:-lift]  # the water's edge, seen from above
put(img, smooth(0.34, 0.05, water) * 0.55, rgb("6FB04F"))
put(img, smooth(0.10, 0.04, water), rgb("C9A271"))
put(img, smooth(0.03, -0.01, water), rgb("9A6B4B"))
put(img, smooth(0.06, -0.02, water) * smooth(-0.25, 0.1, water) * 0.25, rgb("6B4534"))
inside = smooth(0.02, -0.02, np.maximum(upper, water))
deep = np.clip(-upper / 0.9, 0, 1)
body = rgb("8FE0F2") * (1 - deep[..., None]) + rgb("58BBEA") * deep[..., None]
img += (body - img) * inside[..., None]
put(img, inside * smooth(-0.14, -0.06, upper) * 0.75, rgb("D8F6FB"))  # foam
ripple = np.sin(Y * 0.21 + noise(140, 10) * 5) * 0.5 + 0.5
put(
    img,
    inside * smooth(0.93, 1, ripple) * smooth(0.25, 0.6, noise(70, 11)) * smooth(-0.2, -0.4, upper) * 0.5,
    rgb("CDF1FB"),
)


# ---- what grows: sprites of the game, from behind to the front
def sprites(name):
    found = {}
    for n, anchor in json.load(open(f"{content}/sprites/{name}/anchors.json")).items():
        im, box, _ = trimmed(f"{content}/sprites/{name}/{n}.png")
        found[n] = (im, box[0] - anchor["x"], box[1] - anchor["y"])
    return found


S = {**sprites("map"), **sprites("scenery")}
areas = [
    a
    for f in glob.glob(f"{content}/definitions/LandSegment/*.json")
    for s in json.load(open(f)).values()
    for a in s["coords"]
]
isLand = lambda r, c, m=0: any(a[0] - m <= r < a[0] + a[2] + m and a[1] - m <= c < a[1] + a[3] + m for a in areas)


things = []
wood = noise(420, 12)


def free(r, c, m):
    return at(road, r, c) > m and at(water, r, c) > m and at(puddle, r, c) > m * 0.3 and at(path, r, c) > min(m, 0.1)


r0 = int((P["x"] / 100 - (P["y"] + H) / 50)) - 3
r1 = int((P["x"] + W) / 100 - P["y"] / 50) + 3
c0 = int(P["x"] / 100 + P["y"] / 50) - 3
c1 = int((P["x"] + W) / 100 + (P["y"] + H) / 50) + 3
for r in range(r0, r1):
    for c in range(c0, c1):
        x, y = (r + c) * 50 + 50, (c - r) * 25
        if not (P["x"] - 80 < x < P["x"] + W + 80 and P["y"] - 20 < y < P["y"] + H + 200):
            continue
        q = rng.uniform(size=4)
        rr, cc = r + (q[0] - 0.5) * 0.8, c + (q[1] - 0.5) * 0.8
        if isLand(r + 0.5, c + 0.5, 0.6) or not free(rr + 0.5, cc + 0.5, 0.75):
            continue
        hidesLand = any(isLand(r + 0.5 + k, c + 0.5 - k, 0.8) for k in (1, 2, 3, 4)) or any(
            at(road, rr + 0.5 + k, cc + 0.5 - k) < 0.2 for k in (1, 2, 3)
        )
        w = at(wood, r, c)
        w = w if w < 5 else 1
        density = 0.20 + 0.75 * smooth(-0.4, 0.5, w)
        if q[2] < density and not hidesLand:
            kind = (
                ("pine", "pine2", "pine3", "tree", "oak2", "oak3", "pine2", "oak3")[int(q[3] * 8)]
                if w > -0.1 or q[3] > 0.3
                else "blossom"
            )
        elif q[2] < density * 0.8:
            kind = ("bush1", "bush3", "rock", "bush2", "rock2")[int(q[3] * 5)]
        else:
            continue
        things.append((cc - rr, kind, rr, cc))
# Low plants stand close where their patch is, and here and there elsewhere.
S |= {f"clover{i}": clover(i, i > 6) for i in range(9)}
S |= {f"tall{i}": clump(i, 26, 27, 15, "5FAA45", ("A6DB62", "BCE673", "93CF58")) for i in range(6)}
S |= {f"ears{i}": clump(i + 20, 26, 31, 15, "5FAA45", ("B5DF6C", "C9E880", "9FD45D"), ears="E9D58B") for i in range(3)}
S |= {f"blade{i}": clump(i + 40, 14, 11, 6, "62AE49", ("94D05C", "A5DA66"), 2.4) for i in range(5)}
for colour, petals, heart in (
    ("white", "FFFFFF", "FFCB45"),
    ("yellow", "FFE066", "F79A3B"),
    ("red", "F2685A", "8A3A35"),
    ("blue", "8FA8FF", "FFF1D6"),
    ("pink", "F8A8C8", "FFE066"),
):
    S |= {f"{colour}{i}": blossom(i, petals, heart) for i in range(4)}
S["molehill"] = molehill()
beds = noise(210, 25)


def strew(step, choose):
    """asks for what grows at each point of a loose grid"""
    for y in np.arange(P["y"] - 20, P["y"] + H + 60, step / 2):
        for x in np.arange(P["x"] - 20, P["x"] + W + 20, step):
            u = rng.uniform(size=4)
            px, py = x + (u[0] - 0.5) * step, y + (u[1] - 0.5) * step / 2
            i, j = int(px - P["x"]), int(py - P["y"])
            if (
                not (0 <= i < W and 0 <= j < H)
                or road[j, i] < 0.1
                or water[j, i] < 0.2
                or path[j, i] < 0.05
                or puddle[j, i] < 0.12
            ):
                continue
            if kind := choose(j, i, u[2], int(u[3] * 1000)):
                things.append((py / 25 - 50, kind, px / 100 - py / 50, px / 100 + py / 50))


strew(17, lambda j, i, u, n: f"clover{n%(9 if beds[j,i]>.05 else 7)}" if u < cloverLand[j, i] * 0.95 else None)
strew(19, lambda j, i, u, n: (f"ears{n%3}" if n % 9 == 0 else f"tall{n%6}") if u < tallLand[j, i] * 0.95 else None)
strew(25, lambda j, i, u, n: f"blade{n%5}" if u < 0.10 + 0.12 * (tallLand[j, i] < 0.1) else None)


def flower(j, i, u, n):
    """beds of one colour run into each other"""
    if u > flowerLand[j, i] * 0.62 + 0.006:
        return None
    b = beds[j, i] + (n % 7 - 3) * 0.05
    return ("white", "yellow", "pink", "red", "blue")[int(np.clip((b + 0.6) / 1.2 * 5, 0, 4))] + str(n % 4)


strew(21, flower)
# Like the puddles they lie outside the land, or would look out from under what stands there.
things += [(c - r - 49, "molehill", r, c) for r, c in plan["molehills"]]
for r, c in [
    (r, c) for r in np.arange(r0, r1, 0.5) for c in np.arange(c0, c1, 0.5)
]:  # stones and tufts along the edges
    e = at(road, r + 0.5, c + 0.5)
    if 0.0 < e < 0.2 and rng.uniform() < 0.22:
        things.append((c - r - 50, "tufts", r + rng.uniform(-0.1, 0.1), c))
for b in plan["bridges"]:
    things.append((b["column"] - b["row"] - 99, "bridge", b["row"], b["column"]))
# ---- the woods throw soft shadows, short and to the right
shade = Image.new("L", (W // 4, H // 4))
pen = ImageDraw.Draw(shade)
for _, kind, r, c in things:
    size = {
        "pine": 34,
        "pine2": 36,
        "pine3": 40,
        "tree": 44,
        "oak2": 46,
        "oak3": 50,
        "blossom": 42,
        "bush1": 24,
        "bush2": 24,
        "bush3": 26,
    }.get(kind)
    if size:
        x, y = ((r + c) * 50 + 50 + size * 0.5 - P["x"]) / 4, ((c - r) * 25 + 4 - P["y"]) / 4
        pen.ellipse((x - size / 3.2, y - size / 7, x + size / 2.6, y + size / 7), fill=255)
soft = sum(
    np.asarray(shade.filter(ImageFilter.GaussianBlur(b)).resize((W, H), Image.BICUBIC), np.float32) / 255 * k
    for b, k in ((3, 0.30), (14, 0.42))
)
put(img, np.clip(soft, 0, 0.55), rgb("3F7F5A"))
canvas = Image.fromarray(np.clip(img, 0, 255).astype(np.uint8)).convert("RGBA")
for _, kind, r, c in sorted(things, key=lambda t: t[0]):
    pic, ax, ay = S[kind]
    x, y = int((r + c) * 50 - P["x"] + ax), int((c - r) * 25 - P["y"] + ay)
    if -pic.width < x < W and -pic.height < y < H:
        canvas.paste(pic, (x, y), pic)
final = canvas.convert("RGB")
w, h = final.width // 4, final.height // 4  # in pieces: decoding one takes several times its memory
for i in range(16):
    final.crop((i % 4 * w, i // 4 * h, i % 4 * w + w, i // 4 * h + h)).save(
        f"{out}/ground{i}.jpg", quality=85, subsampling=0, optimize=True
    )
print(final.size, len(things), "things")
