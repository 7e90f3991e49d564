"""Plays the game by its definitions and tells what each level takes, without premium currency.

Two players show the range. The keen one looks in all the time, waters everything and plants what customers ask for.
The careless one looks in now and then, never waters and plants whatever comes to hand. Left out are quests, gifts,
friends, obstacles and Zodav's shop: in the game there is always a little more.
"""
import random
from collections import Counter


class Player:
    def __init__(self, definitions, isKeen):
        self.all, self.isKeen = definitions, isKeen
        self.kinds = sorted(definitions["Contraption"].keys() - {"raccoon"},
                            key=lambda kind: (definitions["Upgrade"][f"{kind}1"]["unlockLevel"], kind))
        self.chance = random.Random(1)
        self.time, self.level, self.xp = 0, 1, 0
        self.coins = definitions["tweakables"]["startingCoins"]
        self.stash, self.storage, self.mastery = Counter(), Counter(), Counter()
        self.levels = Counter(stash=1, storage=1, vehicle=1, generator=1, plot=1)
        self.plots = [None]
        self.equipment = [2]  # Buds that a plot's light and pump add.
        self.buildings, self.crew = {}, Counter()
        self.upgrade = self.van = self.raccoon = self.visitor = None
        self.nextVisitor = 0
        self.jobs, self.trashed, self.sales = [], [], []
        self.done = Counter()

    # What the definitions say

    def item(self, id):
        return self.all["Item"][id]

    def nextLevel(self, kind):
        if kind == "light":  # One more bud for the worst equipped plot.
            return self.all["Upgrade"].get(f"growLight{min(self.equipment)}")
        return self.all["Upgrade"].get(f"{kind}{self.levels[kind] + 1}")

    def plotLimit(self):
        """All plots that have power."""
        return self.all["Upgrade"][f"generator{self.levels['generator']}"]["typeData"]["plotEnd"]

    def product(self, kind, slot):
        return self.all["Upgrade"][f"{kind}{slot}"]["typeData"]

    def recipe(self, id):
        """The building and slot that make a good, if they stand and are staffed."""
        for kind in self.kinds:
            for slot in range(1, min(self.levels[kind], self.crew[kind]) + 1):
                if self.product(kind, slot)["output"]["id"] == id:
                    return kind, slot

    def growth(self, plant):
        entries = self.all["Plant"][plant]["mastery"]
        level = 0
        while level + 1 < len(entries) and self.mastery[plant] >= entries[level + 1]["targetThreshold"]:
            level += 1
        return entries[level]

    def canMake(self, id):
        return id in self.plants() or self.recipe(id) is not None

    def plants(self):
        return [id for id, plant in self.all["Plant"].items()
                if plant["unlockLevel"] <= self.level and not plant.get("isMysterySeed")]

    def room(self):
        return self.all["Upgrade"][f"stash{self.levels['stash']}"]["typeData"]["capacity"] - sum(self.stash.values())

    def storageRoom(self):
        return self.all["Upgrade"][f"storage{self.levels['storage']}"]["typeData"]["capacity"] - sum(self.storage.values())

    # What happens to the player

    def earn(self, coins=0, xp=0):
        self.coins += coins
        self.done["earned"] += coins
        self.xp += xp
        levels = self.all["PlayerLevel"]
        while str(self.level + 1) in levels and self.xp >= levels[str(self.level + 1)]["xp"]:
            self.xp -= levels[str(self.level + 1)]["xp"]
            self.level += 1
            for reward in levels[str(self.level)].get("rewards", []):
                if reward["item"] == "coins":
                    self.earn(reward["quantity"])
                elif self.all["Item"].get(reward["item"], {}).get("type") == "storage":
                    self.storage[reward["item"]] += reward["quantity"]

    def pay(self, costs):
        for id, amount in costs.items():
            if id == "coins":
                self.coins -= amount
                self.done["spent"] += amount
            else:
                self.storage[id] -= amount

    def canPay(self, costs):
        return all((self.coins if id == "coins" else self.storage[id]) >= amount for id, amount in costs.items())

    # What the player does at each visit

    def visit(self):
        for step in (self.growRoom, self.produce, self.board, self.bus, self.sendRaccoon, self.shop, self.build, self.plant):
            step()

    def growRoom(self):
        for place, plot in enumerate(self.plots):
            if not plot:
                continue
            growth = plot["growth"]
            if self.isKeen and plot["water"] <= self.time < plot["ripe"]:
                plot["tended"] += 1
                self.done["watered"] += 1
                isLast = plot["tended"] == growth["tendingTarget"] - 1
                plot["water"] = self.time + (growth["finalOffsetTime"] if isLast else growth.get("waterTime", 0))
                if plot["tended"] == growth["tendingTarget"]:
                    plot["ripe"] = self.time
                    self.earn(xp=growth.get("xpBonus", 0))
            if plot["ripe"] <= self.time:
                self.harvest(place, plot)

    def harvest(self, place, plot):
        id, growth = plot["id"], plot["growth"]
        plant = self.all["Plant"][id]
        buds = plot["tended"] + self.equipment[place] + self.chance.randint(growth["minBaseYield"], growth["maxBaseYield"])
        isCoins = plant.get("yieldType") == "coins"
        if not isCoins and self.room() < buds:
            return
        if isCoins:
            self.earn(coins=buds * plant["yieldQuantityPerType"])
        else:
            self.stash[id] += buds
        self.done["harvested"] += buds
        self.earn(xp=buds * plant["xp"])
        self.mastery[id] += 1
        self.plots[place] = None

    def produce(self):
        wanted = self.wanted()
        for kind in self.kinds:
            work = self.buildings.get(kind)
            if work and work["end"] <= self.time:
                if not work["isRest"]:
                    slot = self.product(kind, work["slot"])
                    if self.room() < slot["output"]["quantity"]:
                        continue
                    self.stash[slot["output"]["id"]] += slot["output"]["quantity"]
                    self.done["made"] += slot["output"]["quantity"]
                    self.earn(xp=slot["xp"])
                    work["runs"] += 1
                    if work["runs"] % slot["maintInt"] == 0 and self.canPay(slot.get("maintRequirements", {})):
                        self.pay(slot.get("maintRequirements", {}))
                        self.buildings[kind] = {**work, "isRest": True, "end": self.time + slot["maintTime"]}
                        continue
                work = None if work["isRest"] else {"runs": work["runs"]}
                self.buildings[kind] = {"runs": (work or {}).get("runs", 0), "end": float("inf"), "isRest": False}
            if kind in self.buildings and self.buildings[kind]["end"] == float("inf"):
                self.startProduction(kind, wanted)

    def startProduction(self, kind, wanted):
        slots = range(1, min(self.levels[kind], self.crew[kind]) + 1)
        hasInputs = [s for s in slots if all(self.stash[i["id"]] >= i["quantity"] for i in self.product(kind, s)["inputs"])]
        outputOf = lambda s: self.product(kind, s)["output"]["id"]
        if self.isKeen:
            # What is asked for first, then a small supply of everything.
            hasInputs = [s for s in hasInputs if wanted[outputOf(s)] > 0 or self.stash[outputOf(s)] < 4]
            hasInputs.sort(key=lambda s: (wanted[outputOf(s)] <= 0, -s))
        if hasInputs:
            slot = hasInputs[0] if self.isKeen else self.chance.choice(hasInputs)
            for input in self.product(kind, slot)["inputs"]:
                self.stash[input["id"]] -= input["quantity"]
            self.buildings[kind] = {**self.buildings[kind], "slot": slot, "end": self.time + self.product(kind, slot)["runTime"]}
            self.done["runs"] += 1

    def wanted(self):
        """What open jobs lack, down to the plants that their goods are made of."""
        open = Counter()
        for job in self.jobs + ([self.visitor] if self.visitor else []):
            open.update(job["items"])
        lacking, have = Counter(), Counter(self.stash)
        for plot in filter(None, self.plots):
            have[plot["id"]] += 6
        queue = list(open.items())
        while queue:
            id, amount = queue.pop()
            missing = amount - have[id]
            have[id] = max(have[id] - amount, 0)
            if missing <= 0:
                continue
            lacking[id] += missing
            if made := self.recipe(id):
                slot = self.product(*made)
                runs = -(-missing // slot["output"]["quantity"])
                queue += [(input["id"], input["quantity"] * runs) for input in slot["inputs"]]
        return lacking

    def board(self):
        if self.van and self.van["end"] <= self.time:
            self.earn(self.van["coins"], self.van["xp"])
            self.done["jobs"] += 1
            self.van = None
        self.trashed = [end for end in self.trashed if end > self.time]
        places = self.all["Upgrade"][f"vehicle{self.levels['vehicle']}"]["typeData"]["jobSlot"]
        while len(self.jobs) + len(self.trashed) < places:
            self.jobs.append(self.newJob())
        if not self.van:
            ready = [job for job in self.jobs if all(self.stash[id] >= n for id, n in job["items"].items())]
            if ready:
                job = max(ready, key=lambda job: job["xp"]) if self.isKeen else self.chance.choice(ready)
                self.jobs.remove(job)
                self.stash.subtract(job["items"])
                self.done["sent"] += 1
                self.done.update({"delivered " + id: amount for id, amount in job["items"].items()})
                self.van = {**job, "end": self.time + self.all["Vehicle"]["1"]["jobTime"]}
        patience = 300 if self.isKeen else 3600
        for job in self.jobs:
            if self.time - job["since"] > patience and not all(self.canMake(id) for id in job["items"]):
                self.jobs.remove(job)
                self.trashed.append(self.time + 600)
                break

    def newJob(self, items=None):
        rule = next(rule for rule in self.all["Job"].values()
                    if rule["jobType"] == 0 and rule["minLevel"] <= self.level <= rule["maxLevel"])
        settings = self.all["JobItemSettings"]
        choice = [id for id, item in self.all["Item"].items()
                  if item.get("jobBoardWeight") and item["unlockLevel"] <= self.level and "0" in settings.get(id, {})]
        wanted = {}
        for _ in range(items or self.chance.randint(rule["minJobItems"], rule["maxJobItems"])):
            if choice:
                id = self.chance.choices(choice, [self.item(id)["jobBoardWeight"] for id in choice])[0]
                choice.remove(id)
                range_ = settings[id]["0"]
                wanted[id] = int(self.chance.uniform(range_["min"], range_["max"] + self.level * rule.get("quantityMod", 0) + 1))
        if len(wanted) == 1:
            wanted[next(iter(wanted))] += rule.get("singleItemModifier", 0)
        factor = lambda least, most: self.chance.randint(int(2 * least), int(2 * most)) // 2
        xp = factor(rule["minXPReward"], rule["maxXPReward"])
        gold = factor(rule["minGoldReward"], rule["maxGoldReward"])
        return {"items": wanted, "since": self.time,
                "xp": xp * sum(self.item(id)["xp"] * n for id, n in wanted.items()),
                "coins": gold * sum(self.item(id)["sellPrice"] * n for id, n in wanted.items())}

    def bus(self):
        """Visitors join for a job; those who can work a free place in a building stay."""
        if self.levels["busStop"] < 1:
            return
        if self.visitor:
            if all(self.stash[id] >= n for id, n in self.visitor["items"].items()):
                self.stash.subtract(self.visitor["items"])
                self.crew[self.visitor["kind"]] += 1
                self.visitor = None
            elif self.time > self.visitor["since"] + 14400:
                self.visitor = None
        elif self.time >= self.nextVisitor:
            self.nextVisitor = self.time + self.all["tweakables"]["busStopWorkerCooldownSeconds"]
            rarity = self.chance.choices(range(5), next(iter(self.all["WorkerTask"].values()))["rarityWeights"])[0]
            while rarity >= 0:
                pool = [worker for worker in self.all["Worker"].values() if worker.get("busStopWeight")
                        and worker["rarity"] == rarity and worker["unlockLevel"] <= self.level]
                if pool:
                    worker = self.chance.choices(pool, [worker["busStopWeight"] for worker in pool])[0]
                    self.visitor = {**self.newJob(self.chance.randint(1, 3)), "kind": worker.get("contraption")}
                    return
                rarity -= 1

    def sendRaccoon(self):
        start = self.all["Upgrade"]["raccoon1"]
        if self.level < start["unlockLevel"]:
            return
        trip = start["typeData"]
        if self.raccoon is not None and self.raccoon <= self.time:
            finds = [id for id in trip["output"]["id"] if self.item(id)["unlockLevel"] <= self.level]
            self.storage[self.chance.choice(finds)] += trip["output"]["quantity"]
            self.earn(xp=trip["xp"])
            self.raccoon = None
            self.raccoonRest = self.time + trip["maintTime"]
        if self.raccoon is None and self.time >= getattr(self, "raccoonRest", 0):
            if self.storageRoom() > 5 and all(self.stash[i["id"]] >= i["quantity"] for i in trip["inputs"]):
                for input in trip["inputs"]:
                    self.stash[input["id"]] -= input["quantity"]
                self.raccoon = self.time + trip["runTime"]

    def shop(self):
        """What nobody asks for goes into the dispensary. Before there is one, a full stash means throwing something away."""
        for sale in [sale for sale in self.sales if sale["end"] <= self.time]:
            self.earn(sale["coins"])
            self.done["sold"] += sale["amount"]
            self.sales.remove(sale)
        for goods, room in ((self.stash, self.room()), (self.storage, self.storageRoom())):
            if room > 12 or not +goods:
                continue
            id, amount = goods.most_common(1)[0]
            amount = min(amount, 12)
            if self.levels["dispensary"] < 1:
                goods[id] -= amount // 2
            elif len(self.sales) < 2:
                goods[id] -= amount
                self.sell(id, amount)

    def sell(self, id, amount):
        wait = next(row["npcTime"] for row in self.all["DispensarySettings"].values()
                    if row["minLevel"] <= self.level <= row["maxLevel"])
        self.sales.append({"amount": amount, "coins": amount * self.item(id)["sellPrice"], "end": self.time + wait})

    def build(self):
        if self.upgrade and self.upgrade["end"] <= self.time:
            kind, self.upgrade = self.upgrade["kind"], None
            self.finish(kind)
        reserve = 0 if self.level < 4 else 20 * len(self.plots)
        order = ["stash", "storage", *self.kinds, "plot", "generator", "busStop", "vehicle", "light", "dispensary"]
        if not self.isKeen:
            self.chance.shuffle(order)
        for kind in order:
            next = self.nextLevel(kind)
            if not next or next["unlockLevel"] > self.level:
                continue
            if kind == "plot" and len(self.plots) >= self.plotLimit():
                continue
            if self.isKeen and (kind == "stash" and self.room() > 25 or kind == "storage" and self.storageRoom() > 10):
                continue
            costs = next.get("requirements", {})
            if not self.canPay({**costs, "coins": costs.get("coins", 0) + reserve}):
                if kind in self.kinds and self.isKeen and costs.get("coins", 0) + reserve > self.coins:
                    return  # Saves up for it.
                continue
            seconds = next.get("buildUpgradeTime", 0)
            if seconds and self.upgrade:
                continue
            self.pay(costs)
            if seconds:
                self.upgrade = {"kind": kind, "end": self.time + seconds}
            else:
                self.finish(kind)

    def finish(self, kind):
        if kind == "light":
            self.equipment[self.equipment.index(min(self.equipment))] += 1
            return
        self.levels[kind] += 1
        if kind == "plot":
            self.plots.append(None)
            self.equipment.append(2)
        if kind in self.kinds and self.levels[kind] == 1:
            self.crew[kind] += 1
            self.buildings[kind] = {"runs": 0, "end": float("inf"), "isRest": False}

    def plant(self):
        for place, plot in enumerate(self.plots):
            if plot:
                continue
            affordable = [id for id in self.plants() if self.growth(id)["cost"] <= self.coins]
            id = self.best(affordable) if self.isKeen else self.chance.choice(affordable)
            growth = self.growth(id)
            self.pay({"coins": growth["cost"]})
            self.plots[place] = {"id": id, "growth": growth, "tended": 0, "ripe": self.time + growth["growTime"],
                                 "water": self.time + growth["initialOffsetTime"]}

    def best(self, plants):
        wanted = self.wanted()
        asked = [id for id in plants if wanted[id] > 0]

        def gain(id):
            growth, plant = self.growth(id), self.all["Plant"][id]
            seconds = growth["initialOffsetTime"] + growth.get("waterTime", 0) * (growth["tendingTarget"] - 2) + growth["finalOffsetTime"]
            buds = growth["tendingTarget"] + 2 + (growth["minBaseYield"] + growth["maxBaseYield"]) / 2
            return (buds * (plant["xp"] + self.item(id).get("xp", 0)) + growth.get("xpBonus", 0)) / seconds

        spare = [id for id in plants if self.stash[id] < 15] or plants
        return max(asked, key=lambda id: wanted[id]) if asked else max(spare, key=gain)


def play(definitions, isKeen):
    """One row a level: how long it took, and what was earned, spent, harvested, made and delivered in it."""
    player, rows, start = Player(definitions, isKeen), [], 0
    while player.level < len(definitions["PlayerLevel"]):
        level, before = player.level, Counter(player.done)
        while player.level == level:
            player.visit()
            player.time += (5 if level < 5 else 10 if level < 10 else 30) if isKeen else (60 if level < 5 else 300)
            if player.time - start > 60 * 86400:
                return rows + [None]
        row = Counter(player.done)
        row.subtract(before)
        rows.append({"minutes": (player.time - start) / 60, "coins": player.coins, **row})
        start = player.time
    return rows


def news(definitions, level):
    new = []
    for section in ("Plant", "Item", "Upgrade", "LandSegment", "Gizmo"):
        for key, record in definitions.get(section, {}).items():
            if record.get("unlockLevel") == level and record.get("showInLevelUpUnlocks", True) and key not in new \
                    and not record.get("isMysterySeed"):
                new.append(key)
    return new


def show(definitions):
    keen, careless = play(definitions, True), play(definitions, False)
    print(f"{'':5}{'the keen player':^46}|{'the careless player':^46}|")
    columns = f"{'time':>8}{'earned':>8}{'spent':>8}{'harvest':>8}{'made':>6}{'jobs':>6}  "
    print(f"level{columns}|{columns}| new at the next level")
    faults = []
    for level in range(1, len(definitions["PlayerLevel"])):
        cells = []
        for rows in (keen, careless):
            row = rows[level - 1] if level <= len(rows) else None
            if not row:
                cells.append(f"{'out of reach':^46}")
                faults.append(f"Level {level + 1} is out of reach.")
                continue
            time = f"{row['minutes']:.1f} min" if row["minutes"] < 100 else f"{row['minutes'] / 60:.1f} h"
            cells.append(f"{time:>8}" + "".join(f"{row.get(name, 0):>{width}}" for name, width in
                         (("earned", 8), ("spent", 8), ("harvested", 8), ("made", 6), ("jobs", 6))) + "  ")
        new = news(definitions, level + 1)
        if not new:
            faults.append(f"Nothing is new at level {level + 1}.")
        print(f"{level:>4} {cells[0]}|{cells[1]}| {', '.join(new[:6])}{' …' if len(new) > 6 else ''}")
    for rows, name in ((keen, "keen"), (careless, "careless")):
        print(f"Level {len(rows) + 1} after {sum(row['minutes'] for row in rows if row) / 60:.1f} hours of {name} play.")
    raise SystemExit("\n".join(faults) or 0)
