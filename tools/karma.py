"""Plays the karma contests by their definitions and tells what four kinds of players earn in each.

They differ in how often a day they look in, and for how long: one for each tier. Its least karma has to be a little less
than what that player earns at the level where they earn least, since nobody plays as steadily as a program.
"""
import copy
from pathlib import Path

from levels import Player

HOUR = 3600
LEVELS = (12, 14, 16, 18)  # The first is the one that opens the contests.
ROUTINES = {  # Hours of the day at which somebody looks in, and minutes that they stay.
    "bronze": ((8, 20), 5),
    "silver": ((8, 13, 18, 22), 5),
    "gold": (range(8, 23, 3), 10),
    "emerald": (range(8, 23, 2), 15),
}
SHARE = 0.8  # Of what the model earns.
TOLERANCE = 0.4


class Contestant(Player):
    """A keen player who also squashes mites, helps Zodav, buys from him, and sells what nobody asks for."""

    def join(self):
        self.deeds = copy.copy(self.done)
        self.nextMite = self.time
        self.lastDay = -1

    def visit(self):
        super().visit()
        if self.time >= self.nextMite and any(self.plots):
            rule = self.all["SpiderMiteRule"]["home"]
            self.nextMite = self.time + self.chance.randint(rule["intervalMin"], rule["intervalMax"])
            self.done["mites"] += 1
        if (day := self.time // (24 * HOUR)) != self.lastDay:
            self.lastDay = day
            self.done["helped"] += self.all["tweakables"].get("maxActionsPerFriend", 1)
            self.done["bought"] += self.all["tweakables"].get("zeziriDispensarySlots", 6)

    def shop(self):
        super().shop()
        if len(self.sales) < 2 and self.levels["dispensary"] > 0:
            wanted = self.wanted()
            spare = [id for id, amount in self.stash.most_common() if amount > 10 and not wanted[id]]
            for id in spare[:2 - len(self.sales)]:
                self.stash[id] -= 10
                self.sell(id, 10)

    def count(self, action):
        """How often this player has done what the action asks for."""
        kind, args = action["condition"]["classType"].split(".")[-1], action["condition"]["args"][0]
        key = {"HarvestCondition": "harvested", "RunContraptionCondition": "runs", "JobCondition": "sent",
               "BuyCondition": "bought"}.get(kind)
        if kind == "ToolCondition":
            key = {"PLANT_WATERED": "watered", "SPIDER_MITE_SQUASHED": "mites", "PLANT_HELP_OFFERED": "helped"}[args["toolType"]]
        if kind == "SellCondition":
            key = "sold" if args["saleLocation"] == "dispensary" else "delivered " + args["itemId"]
        return (self.done[key] - self.deeds[key]) // args["count"]


def karma(player, contest, hours, routine):
    """What each action brings in one contest."""
    player = copy.deepcopy(player, {id(player.all): player.all})  # The definitions stay shared.
    start = player.time = -(-player.time // (24 * HOUR)) * 24 * HOUR + 4 * HOUR
    player.join()
    times, minutes = routine
    while player.time < start + hours * HOUR:
        if player.time // HOUR % 24 in times and player.time % HOUR < minutes * 60:
            player.visit()
        player.time += 30
    return [player.count(action) * action["karmaReward"] for action in contest["actions"]]


def grown(definitions):
    """The same player at each of the levels."""
    player, stages = Contestant(definitions, isKeen=True), []
    player.join()
    for level in LEVELS:
        while player.level < level:
            player.visit()
            player.time += 30
        stages.append(copy.deepcopy(player, {id(definitions): definitions}))
    return stages


def show(definitions, calendar):
    players, faults = grown(definitions), []
    for contest in calendar["contests"]:
        names = [action["devName"] for action in contest["actions"]]
        print(f"\n{contest['remark']:<18}{'karma at level':>24}   of which at level {LEVELS[0]}")
        print(f"{'':<18}" + "".join(f"{level:>8}" for level in LEVELS) + "   " + "".join(f"{name:>14}" for name in names))
        for tier, routine in ROUTINES.items():
            earned = [karma(player, contest, calendar["lengthHours"], routine) for player in players]
            least, fair = contest["tiers"][tier]["minKarma"], SHARE * min(sum(parts) for parts in earned)
            print(f"{tier:<10}{least:>8}" + "".join(f"{sum(parts):>8}" for parts in earned) + "   "
                  + "".join(f"{part:>14}" for part in earned[0]))
            if abs(least - fair) > TOLERANCE * fair:
                faults.append(f"{contest['remark']}: {tier} should take about {fair:.0f} karma, not {least}.")
    raise SystemExit("\n".join(faults) or 0)
