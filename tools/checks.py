"""What the content has to be like. tools/pack asks before it packs, so that a slip stops its author, and no player.

FILES has the keys of each file beside definitions/, and what may stand there: a new key is a line in it. What a
definition may say is read from the classes in zezuvuro/data/, and so are the kinds of rewards and conditions.
"""
import difflib, json, re
from dataclasses import dataclass
from functools import cache, cached_property
from pathlib import Path
from typing import Callable

root = Path(__file__).resolve().parent.parent


@dataclass
class Content:
    folder: Path
    definitions: dict  # By section and key, as they are served.
    texts: dict  # By id, in English.

    def keysOf(self, *sections):
        return [key for section in sections for key in self.definitions.get(section, ())]

    def itemsOf(self, kind):
        return [item for item, record in self.definitions["Item"].items() if record.get("type") == kind]

    @cached_property
    def keys(self):
        return {*self.keysOf(*self.definitions)} - {*self.keysOf("tweakables")}

    @cached_property
    def newsPictures(self):
        return [path.name for path in (self.folder / "assets/textures/mobile/news").iterdir()]

    @cached_property
    def pictures(self):
        folders = self.folder / "sprites", self.folder / "assets/textures/mobile"
        return {path.stem for folder in folders for path in folder.rglob("*.png")}


# Shapes
#
# A dict is the shape of a record, and a list with one shape that of a list with at least one such entry. A shape that
# depends on the rest of the record is a function of (record, content).


@dataclass(frozen=True)
class Plain:
    what: str  # It has to be …
    accepts: Callable  # (value, content)
    names: Callable = lambda content: ()  # All that it accepts, where these are names.


@dataclass(frozen=True)
class Optional:
    """For what a record may leave out, and for a list that may be empty."""

    shape: object


def ofType(what, *types):
    return Plain(what, lambda value, _: type(value) in types)


def whole(least):
    return Plain(f"a whole number from {least}", lambda value, _: type(value) is int and value >= least)


def name(what, names):
    return Plain(what, lambda value, content: isinstance(value, str) and value in names(content), names)


def key(*sections):
    return name(f"a key of definitions/{' or definitions/'.join(sections)}", lambda content: content.keysOf(*sections))


def anyOf(*shapes):
    *others, last = dict.fromkeys(shape.what for shape in shapes)
    return Plain(
        f"{', '.join(others)} or {last}" if others else last,
        lambda value, content: any(shape.accepts(value, content) for shape in shapes),
        lambda content: [name for shape in shapes for name in shape.names(content)],
    )


anything = Plain("anything", lambda *_: True)
nothing = Plain("nothing", lambda value, _: value in (None, ""))
flag = ofType("true or false", bool)
text = Plain("a text", lambda value, _: isinstance(value, str) and value != "")
positive = Plain("a number above 0", lambda value, _: type(value) in (int, float) and value > 0)
picture = name("a picture", lambda content: content.pictures)
newsPicture = name("a file of textures/mobile/news", lambda content: content.newsPictures)
textId = name("the id of a text", lambda content: content.texts)
product = key("PurchasableHardCurrency", "PurchasableSoftCurrency")


def prize(**amounts):
    return {"type": name("a kind of reward", lambda _: rewardKinds()), "item": prizeItem, **amounts}


def prizeItem(prize, content):
    kind = str(prize.get("type"))
    if kind == "currency":
        return name("a currency", lambda _: re.findall(r'{\.id = "(\w+)"', source("data/rewards/Currency.cpp")))
    section = rewardKinds().get(kind)
    if section != "Item":
        return key(section) if section else text
    return name(f'an item of the type "{kind}"', lambda _: content.itemsOf(kind))


def conditionArgs(condition, _):
    return [conditions().get(str(condition.get("classType")), anything)]


# What the sources know


def filesIn(folder, *endings):
    """Without those that editors keep beside a file while it is open."""
    return [path for path in folder.rglob("[!.]*") if path.suffix in endings]


def source(path):
    return (root / "zezuvuro" / path).read_text(encoding="utf-8")


def namesIn(files):
    """Those that stand in quotes."""
    return {name for path in files for name in re.findall(r'"([A-Za-z_]\w*)"', source(path))}


@cache
def allNames():
    return namesIn(path for name in ("backend", "corvex", "zezuvuro") for path in filesIn(root / name, ".h", ".cpp"))


@cache
def namesOf(section):
    """Those in the section's class, and in all that its header includes: its bases and helpers."""
    headers = [
        path for path in filesIn(root / "zezuvuro/data/static", ".h") if f"struct {section}Data :" in source(path)
    ]
    for header in headers:
        included = re.findall(r'#include "((?:corvex|zezuvuro)/.*)"', source(header))
        headers += {root / name for name in included} - {*headers}
    return namesIn(path for header in headers for path in header.parent.glob(f"{header.stem}.*"))


@cache
def definedMembers():
    """What the classes of definitions read."""
    readers = {
        "int": ofType("a number", int, float),
        "number": ofType("a number", int, float),
        "text": ofType("a text", str, int, float),
        "flag": flag,
        "listOf": ofType("a list", list),
        "record": ofType("a record", dict),
        "read": ofType("a record", dict),
        "readPrice": ofType("a record", dict),
    }
    call = rf'\b({"|".join(readers)})(?:Or\w*|<[\w:]+>)?\((?:_data, )?"(\w+)"'
    needed = {}
    for folder in ("static", "condition"):
        for path in filesIn(root / "zezuvuro/data" / folder, ".h", ".cpp"):
            for reader, name in re.findall(call, path.read_text(encoding="utf-8").replace("toInt(_data[", "intOr(")):
                needed.setdefault(name, []).append(readers[reader])
    return {name: anyOf(*shapes, nothing) for name, shapes in needed.items()}


@cache
def rewardKinds():
    """The section that has the things of a kind, if one has: {"card": "Gizmo", "experience": None, …}"""
    rows = re.findall(r'{\.type = "(\w+)"(.*?)(?={\.type|^};)', source("data/rewards/rewardKinds.cpp"), re.S | re.M)
    sections = {kind: re.search(r"\.(?:exists|name) = (?:\w+<)?(\w+)Data\b", row) for kind, row in rows}
    return {kind: section and section[1] for kind, section in sections.items()}


@cache
def ribbons():
    return re.findall(r'{"(\w+)", 0x', source("ui/screen/store/StoreGroup.cpp"))


@cache
def conditions():
    """The shape of the parameters of each condition that counts what players do."""
    folder = root / "zezuvuro/data/condition/quest"
    tables = "".join(path.read_text(encoding="utf-8") for path in sorted(folder.glob("*.cpp")))
    constants = re.findall(r"^constexpr ConditionParameter (\w+)({.*?});", tables, re.S | re.M)
    shapes = {}
    for rule, row in re.findall(r'{\.className = "(\w+)",(.*?)(?={\.className|^};)', tables, re.S | re.M):
        for constant, parameter in constants:
            row = re.sub(rf'(?<!")\b{constant}\b(?!")', parameter, row)
        parameters = re.findall(r'{\.key = "(\w+)"(.*?)(?={\.key|$)', row, re.S)
        shapes[rule] = {
            "count": whole(1),
            "repeatable": Optional(flag),
            "hintTextId": Optional(textId),
            **{key: parameterShape(row) for key, row in parameters},
        }
    return shapes


def parameterShape(row):
    words = re.search(r'\.words = "([^"]*)"', row)
    section = re.search(r"names<(\w+)Data>", row)
    shapes = [name(f'"{word}"', lambda _, word=word: [word]) for word in words[1].split(",")] if words else []
    if section:
        shapes.append(key(section[1]))
    if ".choices" in row or (".accepts" in row and not section):
        shapes = [anything]  # Only the game knows.
    return Optional(anyOf(*shapes)) if ".isOptional = true" in row else anyOf(*shapes)


# The files


def definitions(_, content):
    shapes = {
        section: dict.fromkeys(records, {...: section})
        for section, records in content.definitions.items()
        if namesOf(section)
    }
    for section, improvements in ("Gizmo", "levels"), ("Plant", "mastery"):
        shapes[section] = dict.fromkeys(content.keysOf(section), {improvements: [{...: section}], ...: section})
    price = dict.fromkeys(("coins", "zizazuvi", *content.itemsOf("storage")), Optional(whole(0)))
    for section in "Obstacle", "Upgrade":
        shapes[section] = dict.fromkeys(content.keysOf(section), {"requirements": Optional(price), ...: section})
    shapes["fonts"] = anything  # Layouts name those.
    # What tools/pack itself reads:
    shapes.setdefault("MapItem", {})["karmaTrailer"] = {"unlockLevel": whole(1), ...: "MapItem"}
    shapes["tweakables"] = {
        **{name: Optional(shape) for name, shape in definedMembers().items()},
        "startingCoins": whole(0),
        "startingZizazuvi": whole(0),
        "startingGuano": whole(0),
        ...: None,
    }
    return shapes


jobBoard = {
    "applyWeightingMultiplier": Optional(flag),
    "eventSlotActive": Optional(flag),
    "mysterySeedJobsAmount": Optional(whole(0)),
}
tier = {"percent": positive, "minKarma": whole(0), "rewards": [prize(quantity=whole(1))]}
savedVersion = {"version": text, "performed": Optional([text])}

# Where a record has "...", more keys may stand there: those that the class of this section reads, or with None all that
# the game knows.
FILES = {
    "settings.json": {
        "allowedLanguages": [
            Plain("a language with a flag in sprites/settings", lambda code, content: str(code) in content.pictures)
        ],
        "friendRolloverInterval": positive,
        "limitedTimeQuests": Optional({}),
        "cornerStore": {
            "contentsId": whole(1),
            "tabs": [
                {
                    "id": textId,
                    "mark": Optional(picture),
                    "elements": [
                        {
                            "id": textId,
                            "look": name("a colour of the store's ribbons", lambda _: ribbons()),
                            "products": [product],
                            "slots": Optional(whole(1)),
                            "interval": Optional(positive),
                            "refreshCost": Optional([whole(0)]),
                        }
                    ],
                }
            ],
        },
    },
    "chests.json": lambda _, content: {
        chest: [[prize(minQuantity=whole(1), maxQuantity=whole(1), weight=Optional(positive))]]
        for chest in content.keysOf("GachaChest")
    },
    "contests.json": {
        "firstStart": positive,
        "periodHours": positive,
        "lengthHours": positive,
        "groupSize": whole(1),
        "contests": [
            {
                "remark": Optional(text),
                **jobBoard,
                "actions": [
                    {
                        "conditionId": Plain(
                            "the number of a text KARMA_ACTION_…_DESCRIPTION",
                            lambda id, content: type(id) is int and f"KARMA_ACTION_{id}_DESCRIPTION" in content.texts,
                        ),
                        "devName": text,
                        "icon": picture,
                        "karmaReward": whole(1),
                        "condition": {
                            "classType": name("a condition that counts", lambda _: conditions()),
                            "args": conditionArgs,
                        },
                    }
                ],
                "tiers": {"emerald": tier, "gold": tier, "silver": tier, "bronze": tier},
            }
        ],
    },
    "questChains.json": {
        "firstStart": positive,
        "periodSeconds": positive,
        "lengthSeconds": positive,
        "chains": Optional(
            [
                {
                    "key": text,
                    "title": textId,
                    "questIdList": [key("Quest")],
                    "priority": Optional(whole(0)),
                    "active": Optional(flag),
                    **jobBoard,
                }
            ]
        ),
    },
    "promotions.json": Optional(
        [
            {
                "id": text,
                "product": product,
                "minLevel": Optional(whole(0)),
                "maxLevel": Optional(whole(0)),
                "purchaseLimit": Optional(whole(0)),
                "firstStart": positive,
                "seconds": positive,
                "everySeconds": positive,
            }
        ]
    ),
    "news.json": {
        "messageId": text,
        "items": Optional([{"title": textId, "message": textId, "img": Optional(newsPicture)}]),
    },
    "newPlayer.json": {"level": whole(1), "dataTransform": savedVersion, ...: None},
    "zodav.json": {
        "dataTransform": savedVersion,
        "growOpFloors": [
            {"plotList": [{"plantId": anyOf(key("Plant"), nothing), "growCountdown": anything, ...: None}], ...: None}
        ],
        ...: None,
    },
    "definitions": definitions,
}


# The search for slips


def findSlips(files, content):
    """A line for each slip: where it is, and what is wrong."""
    for name, shape in FILES.items():
        yield from compare({**files, "definitions": content.definitions}.get(name), shape, f"content/{name}", content)
    for name, scripts in files.items():
        if name.endswith((".sequence", ".tutorial")):
            for key, script in scripts.items():
                yield from compareMembers(script, f"content/{name}: {key}", content)


def compare(value, shape, place, content, record=None):
    if callable(shape):
        shape = shape(record, content)
    if isinstance(shape, Optional):
        if value == [] and isinstance(shape.shape, list):
            return
        shape = shape.shape
    if isinstance(shape, Plain):
        if not shape.accepts(value, content):
            yield f"{place} has to be {shape.what}, not {show(value)}.{guess(value, shape.names(content))}"
    elif type(value) is not type(shape):
        yield f"{place} has to be a {'record' if isinstance(shape, dict) else 'list'}, not {show(value)}."
    elif isinstance(shape, dict):
        yield from compareRecord(value, shape, place, content)
    elif value:
        for number, entry in enumerate(value, 1):
            yield from compare(entry, shape[0], f"{place}: {labelOf(entry, number)}", content)
    else:
        yield f"{place} has to list something."


def compareRecord(record, shape, place, content):
    missing = [key for key in shape if key not in record and key is not ...]
    for key, value in record.items():
        if key in shape:
            yield from compare(value, shape[key], f"{place}: {key}", content, record)
        elif ... in shape and isRead(key, shape[...]):
            yield from compareMembers({key: value}, place, content) if shape[...] else ()
        elif meant := difflib.get_close_matches(key, missing, 1):
            missing.remove(*meant)
            yield f'{place}: "{key}" has to be called "{meant[0]}".'
        else:
            yield f'{place}: The game knows no "{key}" here.'
    yield from (f'{place}: "{key}" is missing.' for key in missing if not isinstance(shape[key], Optional))


def compareMembers(value, place, content):
    """Of definitions, which other classes may read further: their keys have to be known somewhere. Games leave out what
    they do not know, so a misspelt key would vanish without a word."""
    members = value.items() if isinstance(value, dict) else enumerate(value, 1) if isinstance(value, list) else ()
    for key, member in members:
        if not isRead(str(key)) and key not in content.keys:
            yield f'{place}: The game knows no "{key}" here.'
        if key in definedMembers():
            yield from compare(member, definedMembers()[key], f"{place}: {key}", content)
        yield from compareMembers(member, f"{place}: {key}", content)


def isRead(key, section=None):
    return key.isdigit() or key in (namesOf(section) if section else allNames())


def labelOf(entry, number):
    names = [key for key in ("remark", "key", "id", "devName") if isinstance(entry, dict) and key in entry]
    return entry[names[0]] if names else f"entry {number}"


def show(value):
    shown = json.dumps(value, ensure_ascii=False)
    return shown if len(shown) < 60 else f"{shown[:50]}…"


def guess(value, names):
    near = difflib.get_close_matches(value, names, 1) if isinstance(value, str) else []
    return f' Is it "{near[0]}"?' if near else ""
