"""What assets/Sources/shop puts up for sale, as records: `from shop import stall`. The README there tells the form."""
import csv
import dataclasses
import functools
import math
import re
import sys

from baking import PROJECT, SOURCES

FILE = SOURCES / "shop/stall.shop"
SHEETS = PROJECT / "assets/Resources/Config"
ENDLESS = "Endless"
SUPPORT = {"Step": 320, "PropOut": 321, "PropIn": 322, "Energy": 323}  # a bonus begins with its kind
PACKS_A_LEVEL = 3


def _table(sheet):
    """What people write, without their explanations."""
    head, _, *lines = [line for line in (SHEETS / f"{sheet}.csv").read_text().splitlines() if line and not line.startswith("#")]
    return csv.DictReader([head, *lines])


def rows(sheet):
    return list(_table(sheet))


def columns(sheet):
    return _table(sheet).fieldnames


@dataclasses.dataclass
class Pack:
    """One line below a section."""
    place: str
    name: str
    price: float
    goods: dict  # item: quantity; of a dollar, if there is no price
    title: dict  # by language

    def fail(self, why):
        sys.exit(f"{self.place}: {why}")


@dataclasses.dataclass
class Section:
    place: str
    kind: str
    words: list
    packs: list = dataclasses.field(default_factory=list)


def _pack(place, text):
    found = re.fullmatch(r"(\w+)(?: ([\d.]+))?: (.+) = ([^|]+) \| ([^|]+)", text)
    if not found:
        sys.exit(f"{place}: expected ID [PRICE]: ITEM QUANTITY, … = ENGLISH | PERSIAN")
    name, price, goods, english, persian = found.groups()
    goods = {item: int(quantity) for item, quantity in (line.split() for line in goods.split(", "))}
    return Pack(place, name, float(price or 0), goods, {"EN": english, "FA": persian})


@functools.cache
def sections():
    found = []
    for number, line in enumerate(FILE.read_text().splitlines(), 1):
        place, text = f"{FILE}:{number}", line.split("//")[0].rstrip()
        if text.startswith(" "):
            found[-1].packs.append(_pack(place, text.strip()))
        elif text:
            kind, *words = text.split()
            found.append(Section(place, kind, words))
    return found


def of(kind):
    return [section for section in sections() if section.kind == kind]


def levels():
    """The sizes of its packs in dollars, by payer level."""
    return {section.words[0]: [int(size) for size in section.words[1:]] for section in of("level")}


def all_packs():
    return [pack for section in sections() for pack in section.packs]


def sold_for_gold():
    """Of each offer in "PurchaseInfo" the price, and the row of its goods."""
    goods = {row["BonusId"]: row for row in rows("Item/BonusItemInfo")}
    return [(int(offer["GoldCost"]), goods[offer["BonusId"]]) for offer in rows("Economy/PurchaseInfo")]


@functools.cache
def item_ids():
    """By the item's name. What begins a level goes before a piece of the same name, and the shortest endless life before longer ones."""
    names = {int(row["ItemId"]): row["Name"].removeprefix("Item_") for row in rows("Item/ItemBaseInfo")}
    sold = [int(goods["ItemId"]) for _, goods in sold_for_gold()]
    return {names[number]: number for number in [*reversed(names), *sold]}


@functools.cache
def endless_minutes():
    return next(int(row["SubType"]) for row in rows("Item/ItemBaseInfo") if int(row["ItemId"]) == item_ids()[ENDLESS])


@functools.cache
def worths():
    """What one of each is sold for in gold; endless life by the minute."""
    names, worth = {number: name for name, number in item_ids().items()}, {"Gold": 1}
    for cost, goods in sold_for_gold():
        worth[names[int(goods["ItemId"])]] = cost / int(goods["Quantity"])
    for section in of("worth"):
        worth[section.words[0]] = int(section.words[1]) / (60 if section.words[0] == ENDLESS else 1)
    return worth


def worth(goods):
    return sum(worths()[item] * quantity for item, quantity in goods.items())


def gold_for(price):
    """What a dollar buys at the shelf when one spends so much."""
    purses = [pack for section in of("shelf") for pack in section.packs if list(pack.goods) == ["Gold"]]
    return max([purse.goods["Gold"] / purse.price for purse in purses if purse.price <= price] or [purses[0].goods["Gold"] / purses[0].price])


def for_price(pack, price):
    """The goods of a dollar, as many as such a price deserves."""
    size = price * gold_for(price) / gold_for(0)
    goods = {}
    for item, quantity in pack.goods.items():
        step = {"Gold": 100, ENDLESS: 60 if quantity * size > 90 else endless_minutes()}.get(item, 1)
        goods[item] = max(1, round(quantity * size / step)) * step
    return goods


def price_before(goods, price):
    """The dollars that the same goods would cost at the shelf; they end in 99 cents, as all prices do."""
    return math.floor(worth(goods) / gold_for(price)) + 0.99
