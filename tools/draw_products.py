#!/usr/bin/env python3
"""Draws the pictures of everything that the shop sells: tools/draw_products.py [NAME…]"""
import sys

from art import *

PRODUCTS = {}


def product(*names):
    """Registers a function that draws these products; it gets the name of the one to draw."""
    def keep(draw):
        for name in names:
            PRODUCTS[name] = draw
        return draw
    return keep


def bundle(p, x, y, z=0, w=34, d=20, h=8):
    p.box(x, y, z, w, d, h, CASH, 4.5)
    p.band(x + w * .36, y, z, w * .28, d, h, SKIN)


def ingot(p, x, y, z=0):
    p.box(x, y, z, 30, 14, 10, GOLD, 4.5)


def crate(p, material, size=58, depth=40, height=30, boards=True):
    """An open crate; shapes drawn after it lie inside. Returns the back corner of its floor."""
    x, y = -size / 2, -depth / 2
    p.box(x, y, 0, size, depth, height, material)
    p.face([(x + 4, y + 4, height), (x + size - 4, y + 4, height), (x + size - 4, y + depth - 4, height),
            (x + 4, y + depth - 4, height)], "#1B2113")
    return x, y


def front(p, material, size=58, depth=40, height=30):
    """Draws the crate's front walls over its contents."""
    top, left, right, light = material
    x, y, X, Y = -size / 2, -depth / 2, size / 2, depth / 2
    p.face([(x, Y, height), (X, Y, height), (X, Y, 0), (x, Y, 0)], left)
    p.face([(X, y, height), (X, Y, height), (X, Y, 0), (X, y, 0)], right)
    for at in (0.1, 0.82):
        p.face([(x + size * at, Y, height), (x + size * (at + .08), Y, height), (x + size * (at + .08), Y, 0),
                (x + size * at, Y, 0)], light)
        p.face([(X, y + depth * at, height), (X, y + depth * (at + .08), height), (X, y + depth * (at + .08), 0),
                (X, y + depth * at, 0)], top)
    p.path("M" + " L".join(f"{a:.1f} {b:.1f}" for a, b in
                           [flat(x, Y, height), flat(X, Y, height), flat(X, y, height)]), "none", light, 2)


def sack(p, x, y, r, material, sign=None):
    top, left, right, light = material
    p.path(f"M{x - r * .45} {y - r * 1.5} Q{x - r * 1.35} {y - r * .5} {x - r} {y} Q{x} {y + r * .45} {x + r} {y} "
           f"Q{x + r * 1.35} {y - r * .5} {x + r * .45} {y - r * 1.5} L{x + r * .62} {y - r * 2} "
           f"Q{x} {y - r * 1.7} {x - r * .62} {y - r * 2} Z", left, INK, 5)
    p.path(f"M{x - r * .4} {y - r * 1.4} Q{x - r * 1.1} {y - r * .5} {x - r * .75} {y - 2} Q{x - r * .2} {y - r * .7} "
           f"{x - r * .1} {y - r * 1.4} Z", top, top, 1)
    p.path(f"M{x - r * .5} {y - r * 1.5} L{x + r * .5} {y - r * 1.5}", "none", light, 4)
    if sign:
        p.star(x, y - r * .55, r * .45, sign, 1)


# Gold.
@product("SomeCoins")
def some_coins(p):
    p.shadow(46)
    p.coins(-14, -8, 2)
    p.coins(12, -14, 1)
    p.coins(6, 14, 1)


@product("BunchOfCoins")
def bunch_of_coins(p):
    p.shadow(54)
    p.coins(-24, -16, 5)
    p.coins(4, -22, 3)
    p.coins(-14, 14, 2)
    p.coins(18, 8, 1)


@product("PileOfCoins")
def pile_of_coins(p):
    p.ground = 92
    p.shadow(66)
    for x, y, count in [(-34, -30, 6), (-8, -34, 8), (20, -30, 5), (-36, -4, 4), (-8, -6, 6), (20, -2, 4),
                        (-22, 22, 2), (6, 22, 3), (30, 20, 1)]:
        p.coins(x, y, count, 12)


@product("BoxOfCoins")
def box_of_coins(p):
    p.shadow(66)
    crate(p, WOOD)
    for x, y, count in [(-16, -10, 2), (4, -10, 3), (18, -8, 2), (-16, 6, 2), (2, 6, 3), (18, 6, 2)]:
        p.coins(x, y, count, 10, 22)
    front(p, WOOD)


@product("ChestOfCoins")
def chest_of_coins(p):
    p.shadow(66)
    crate(p, OLIVE)
    for z, places in [(24, [(-26, -16), (-26, 0), (-2, -16), (-2, 0)]), (35, [(-16, -10), (-14, 4)]), (46, [(-14, -6)])]:
        for x, y in places:
            ingot(p, x, y, z)
    front(p, OLIVE)


@product("TonsOfCoins", "GoldOffer")
def tons_of_coins(p):
    p.ground = 80
    p.shadow(76)
    p.box(-46, -34, 0, 92, 68, 6, WOOD)
    for z, rows, columns in [(6, 3, 3), (17, 2, 3), (28, 2, 2), (39, 1, 1)]:
        for row in range(rows):
            for column in range(columns):
                ingot(p, -15 + (column - (columns - 1) / 2) * 29, -7 + (row - (rows - 1) / 2) * 17, z)


@product("GoldMultiplier1", "GoldMultiplier2")
def multiplier(p):
    p.shadow(44, 0, 20)
    r = 44
    p.ellipse(5, -14, r, r, "#9A540B", 6)
    p.ellipse(0, -16, r, r, "#F7B032", 5)
    p.ellipse(0, -16, r * .8, r * .8, "#D98412")
    p.star(0, -16, r * .66, GOLD if p.name.endswith("1") else PURPLE, 2)
    p.ellipse(-20, -38, 9, 5, "#FFF8D6", opacity=.8)


# Cash.
@product("Allowance")
def allowance(p):
    p.shadow(46)
    bundle(p, -22, -14, 0, 44, 26, 9)


@product("Salary")
def salary(p):
    p.shadow(58)
    for x, y, z in [(-34, -22, 0), (2, -22, 0), (-34, 4, 0), (2, 4, 0), (-16, -10, 9)]:
        bundle(p, x, y, z)


@product("SafeDeposit", "CashOffer")
def safe_deposit(p):
    p.shadow(68)
    crate(p, DARK, 70, 46, 22)
    for x in (-30, -8, 14):
        for y in (-18, 2):
            bundle(p, x, y, 17, 19, 17, 9)
    front(p, DARK, 70, 46, 22)


@product("BankLoan")
def bank_loan(p):
    p.ground = 82
    p.shadow(76)
    p.box(-46, -34, 0, 92, 68, 6, WOOD)
    for z, rows, columns in [(6, 3, 2), (15, 3, 2), (24, 2, 2), (33, 1, 2), (42, 1, 1)]:
        for row in range(rows):
            for column in range(columns):
                bundle(p, -19 + (column - (columns - 1) / 2) * 42, -9 + (row - (rows - 1) / 2) * 21, z, 38, 18)


# Stars.
@product("StarsPacket")
def stars_packet(p):
    p.shadow(46, 0, 16)
    p.star(-20, 0, 22)
    p.star(20, 2, 20)
    p.star(0, -16, 26)


@product("StarsBag")
def stars_bag(p):
    p.shadow(52, 0, 18)
    sack(p, 0, 18, 36, WOOD, BLUE)
    p.star(-42, 12, 15)
    p.star(40, 16, 13)


@product("StarsBox")
def stars_box(p):
    p.shadow(66)
    crate(p, STEEL)
    for x, y, r in [(-24, -26, 15), (2, -32, 18), (26, -24, 15), (-8, -14, 17), (16, -12, 14)]:
        p.star(x, y, r)
    front(p, STEEL)


@product("StarsChest")
def stars_chest(p):
    p.shadow(72)
    crate(p, BLUE, 68, 46, 28)
    for x, y, r in [(-34, -22, 16), (-10, -36, 20), (20, -34, 19), (36, -20, 15), (-20, -14, 18), (8, -16, 20), (28, -10, 14)]:
        p.star(x, y, r, GOLD if r == 20 else BLUE)
    front(p, BLUE, 68, 46, 28)


@product("TonsOfStars", "StarsOffer")
def tons_of_stars(p):
    p.shadow(76, 0, 14)
    for y, count, r in [(-44, 1, 22), (-26, 3, 21), (-6, 4, 21), (14, 5, 20)]:
        for i in range(count):
            p.star((i - (count - 1) / 2) * 32, y, r)


# Experience.
def manual(p, x, y, z=0, material=RED):
    p.box(x, y, z, 42, 30, 9, SKIN, 5)
    top, left, right, light = material
    p.face([(x - 1, y - 1, z + 9), (x + 43, y - 1, z + 9), (x + 43, y + 31, z + 9), (x - 1, y + 31, z + 9)], top)
    p.face([(x - 1, y + 31, z + 9), (x + 43, y + 31, z + 9), (x + 43, y + 31, z + 7), (x - 1, y + 31, z + 7)], left)
    for i in range(2):
        a = x + 12 + i * 8
        p.polygon([flat(a, y + 6, z + 9), flat(a + 5, y + 15, z + 9), flat(a, y + 24, z + 9),
                   flat(a + 5, y + 24, z + 9), flat(a + 10, y + 15, z + 9), flat(a + 5, y + 6, z + 9)], light)


def chevron(p, x, y, r, count=3):
    for i in range(count):
        top = y + i * r * .62
        p.polygon([(x - r, top + r * .45), (x, top - r * .2), (x + r, top + r * .45), (x + r, top + r * .95),
                   (x, top + r * .3), (x - r, top + r * .95)], RED[0] if i == 0 else RED[1], 5)
        p.polygon([(x - r, top + r * .45), (x, top - r * .2), (x + r, top + r * .45), (x + r, top + r * .95),
                   (x, top + r * .3), (x - r, top + r * .95)], RED[0] if i % 2 == 0 else RED[1])


@product("SoldierExperienceSmall")
def experience_small(p):
    p.shadow(44, 0, 22)
    chevron(p, 0, -34, 34)


@product("SoldierExperienceMedium")
def experience_medium(p):
    p.shadow(58)
    manual(p, -26, -18)
    manual(p, -20, -14, 11, BLUE)
    manual(p, -24, -16, 22)


@product("SoldierExperienceBig")
def experience_big(p):
    p.shadow(68)
    crate(p, OLIVE, 66, 46, 24)
    for z in (14, 25):
        manual(p, -28, -16, z, RED if z == 14 else BLUE)
    manual(p, -14, -14, 36)
    front(p, OLIVE, 66, 46, 24)


@product("SoldierExperienceGiant")
def experience_giant(p):
    p.ground = 88
    p.shadow(76)
    p.box(-46, -34, 0, 92, 68, 6, WOOD)
    for i, (x, y, count) in enumerate([(-44, -32, 4), (2, -32, 4), (-44, 2, 3), (2, 2, 2)]):
        for level in range(count):
            manual(p, x, y, 6 + level * 10, (RED, BLUE, PURPLE)[(i + level) % 3])


# Chests.
PINK = ("#FF9FD8", "#D2529F", "#9C3474", "#FFD6EF")
CHESTS = {"StarChest": (WOOD, STEEL, BLUE), "GoldChest": (OLIVE, GOLD, GOLD), "EliteChest": (PURPLE, GOLD, GOLD),
          "StarterPack": (BLUE, WHITE, WHITE), "OfficerPack": (RED, GOLD, GOLD),
          "SpringPack": (PINK, GOLD, CASH), "AustriaSupplyPack": (OLIVE, WHITE, RED), "SkillsOffer": (PURPLE, STEEL, BLUE),
          "ResourcePackOffer": (DARK, GOLD, BLUE), "CamouflageChest": (CASH, DARK, GOLD),
          "TigerChest": (PINK, DARK, GOLD),
          "NightChest": (("#6A5CA8", "#40357A", "#2A2257", "#A99CE0"), STEEL, PURPLE)}


@product(*CHESTS)
def chest(p):
    body, fittings, sign = CHESTS[p.name]
    p.ground = 80
    p.shadow(70)
    p.box(-34, -24, 0, 68, 48, 28, body)
    for x in (-28, 18):
        p.face([(x, 24, 28), (x + 10, 24, 28), (x + 10, 24, 0), (x, 24, 0)], fittings[1])
    p.box(-37, -27, 28, 74, 54, 13, body, 5)
    p.box(-33, -21, 41, 66, 42, 5, body, 3)
    p.band(-37, -27, 28, 74, 54, 3.5, fittings, has_top=False)
    for x in (-28, 18):
        p.face([(x, 27, 41), (x + 10, 27, 41), (x + 10, 27, 28), (x, 27, 28)], fittings[1])
        p.face([(x, -21, 46), (x + 10, -21, 46), (x + 10, 21, 46), (x, 21, 46)], fittings[0])
    x, y = flat(0, 27, 27)
    shield = [(x - 12, y - 17), (x + 12, y - 3), (x + 12, y + 19), (x, y + 24), (x - 12, y + 6)]
    p.polygon(shield, fittings[1], 5)
    p.polygon(shield, fittings[0])
    p.star(x, y + 3, 9, sign, 1)


@product("XmasPack")
def present(p):
    """Like the chest on the workbench: with a ribbon, and with snow on its lid."""
    p.ground = 84
    p.shadow(70)
    for x, y, z, w, d, h, material in [(-32, -24, 0, 64, 48, 28, RED), (-36, -27, 28, 72, 54, 12, CASH)]:
        p.box(x, y, z, w, d, h, material)
        p.face([(-7, y + d, z + h), (7, y + d, z + h), (7, y + d, z), (-7, y + d, z)], GOLD[1])
        p.face([(x + w, -6, z + h), (x + w, 6, z + h), (x + w, 6, z), (x + w, -6, z)], GOLD[2])
    p.box(-31, -22, 40, 62, 44, 3, WHITE, 3)
    for x in (-32, 8):
        p.on_left(x, 24, 0, 24, 28)
        p.star(12, 16, 8, WHITE, 0)
        p.end()
    for side in (-1, 1):
        p.path(f"M0 -44L{14 * side} -32L{22 * side} -38Z", GOLD[1], INK, 3)
        p.path(f"M0 -46Q{12 * side} -66 {28 * side} -60Q{36 * side} -46 {24 * side} -42Q{10 * side} -40 0 -46Z",
               GOLD[0], INK, 3)
    p.ellipse(0, -46, 7, 6, GOLD[1], 3)


# VIP and the annex.
@product("VIPBadge")
def vip_badge(p):
    p.shadow(52, 0, 24)
    shape = [(-54, -44), (54, -44), (64, -32), (64, 2), (0, 26), (-64, 2), (-64, -32)]
    p.polygon(shape, GOLD[1], 12)
    p.polygon(shape, GOLD[0])
    p.polygon([(x * .88, (y + 12) * .84 - 12) for x, y in shape], PURPLE[2])
    p.polygon([(x * .88, (y + 12) * .84 - 12) for x, y in shape[:4]] + [(0, -8)], PURPLE[1])
    for d in ("M-44 -30L-32 -4L-20 -30", "M-6 -30V-4", "M14 -4V-30H28Q36 -30 36 -23Q36 -16 28 -16H14"):
        p.path(d, "none", INK, 13)
        p.path(d, "none", "#FFE584", 8)


@product("ArsenalExtraSlots")
def extra_slots(p):
    p.ground = 84
    p.shadow(64)
    p.box(-40, -14, 0, 80, 26, 50, DARK)
    for row in range(2):
        for column in range(3):
            p.on_left(-36 + column * 26, 12, 4 + row * 23, 22, 18)
            color = (BLUE, RED, GOLD, PURPLE, CASH, STEEL)[row * 3 + column]
            p.add(f'<rect width="22" height="19" fill="{INK}"/><rect x="2" y="2" width="18" height="15" fill="{color[1]}"/>'
                  f'<rect x="2" y="2" width="18" height="5" fill="{color[0]}"/>')
            p.end()
    p.ellipse(46, -46, 17, 17, CASH[1], 5)
    p.path("M38 -46H54M46 -54V-38", "none", "#FFFFFF", 5)


# Videos.
ICONS = {"VideoAdGold": lambda p: p.coins(44, 20, 4, 12), "VideoAdCash": lambda p: bundle(p, 22, 12, 0, 34, 20, 10),
         "VideoAdSkillPoints": lambda p: p.star(28, 20, 22), "VideoAdSoldierXP": lambda p: chevron(p, 30, 0, 18, 3),
         "VideoAdVip": lambda p: p.star(28, 20, 22, PURPLE)}


@product(*ICONS)
def video(p):
    p.shadow(60, 0, 26)
    p.add(f'<rect x="-62" y="-52" width="112" height="74" rx="9" fill="{DARK[1]}" stroke="{INK}" stroke-width="6"/>'
          f'<rect x="-54" y="-44" width="96" height="58" rx="3" fill="#1B3448"/>'
          '<path d="M-54 -44H10L-30 14H-54Z" fill="#2F5D7C"/>')
    p.polygon([(-20, -34), (-20, 4), (14, -15)], INK, 6)
    p.polygon([(-20, -34), (-20, 4), (14, -15)], GOLD[0])
    ICONS[p.name](p)


# Improvements of the rooms.
@product("StrongBox")
def strong_box(p):
    p.ground = 87
    p.shadow(60)
    p.box(-26, -26, 0, 52, 52, 58, STEEL)
    p.on_left(-26, 26, 0, 52, 58)
    p.add(f'<rect x="6" y="6" width="42" height="46" rx="4" fill="{DARK[1]}" stroke="{INK}" stroke-width="2.5"/>'
          f'<circle cx="27" cy="29" r="12" fill="{STEEL[0]}" stroke="{INK}" stroke-width="2.5"/>'
          f'<path d="M27 19V39M17 29H37" stroke="{INK}" stroke-width="3"/><circle cx="27" cy="29" r="4" fill="{GOLD[1]}"/>')
    p.end()


@product("SoundSystem")
def sound_system(p):
    p.ground = 92
    p.shadow(56)
    p.box(-22, -20, 0, 46, 40, 66, DARK)
    p.on_left(-22, 20, 0, 46, 66)
    for y, r in ((18, 11), (46, 16)):
        p.add(f'<circle cx="23" cy="{y}" r="{r}" fill="#12181D"/><circle cx="23" cy="{y}" r="{r - 3}" fill="{STEEL[2]}"/>'
              f'<circle cx="21" cy="{y - 2}" r="{r * .4}" fill="{GOLD[1]}"/>')
    p.end()


@product("TrainingSpace")
def training_space(p):
    p.shadow(66, 0, 12)
    for x in (-40, -30, 24, 34):
        r = 26 if x in (-30, 24) else 19
        cx, cy = flat(x, 0, 26)
        if x == 24:
            p.path(f"M{flat(-24, 0, 26)[0]} {flat(-24, 0, 26)[1]}L{cx} {cy}", "none", INK, 12)
            p.path(f"M{flat(-24, 0, 26)[0]} {flat(-24, 0, 26)[1]}L{cx} {cy}", "none", STEEL[0], 6)
        p.ellipse(cx - 3, cy, r * .62, r, DARK[2], 5)
        p.ellipse(cx + 3, cy, r * .62, r, DARK[0], 3)
        p.ellipse(cx + 3, cy, r * .3, r * .5, RED[1])


@product("BattleHealing")
def aid_kit(p):
    p.shadow(60)
    p.box(-32, -18, 0, 64, 36, 36, WHITE)
    p.path("M-14 -42Q-14 -58 2 -56Q18 -50 18 -30", "none", INK, 9)
    p.path("M-14 -42Q-14 -58 2 -56Q18 -50 18 -30", "none", RED[1], 4.5)
    p.on_left(-32, 18, 0, 64, 36)
    p.add(f'<path d="M27 6H37V14H46V24H37V32H27V24H18V14H27Z" fill="{CASH[1]}"/>')
    p.end()


@product("BattleResurrection")
def reanimator(p):
    p.shadow(62)
    p.box(-30, -18, 0, 60, 36, 40, GOLD)
    p.on_left(-30, 18, 0, 60, 40)
    p.add('<rect x="5" y="5" width="34" height="22" rx="2" fill="#14251C" stroke="#12181D" stroke-width="2.5"/>'
          '<path d="M8 17H15L18 9L22 23L25 15H36" fill="none" stroke="#7CFF9B" stroke-width="2.4"/>'
          f'<circle cx="49" cy="12" r="5" fill="{RED[1]}"/><path d="M30 29L24 36H29L27 41L35 33H30Z" fill="#12181D"/>')
    p.end()
    for x in (-50, -34):
        p.path(f"M{x} 22V2", "none", INK, 15)
        p.path(f"M{x} 22V2", "none", RED[1], 9)


@product("MilitaryMedicine")
def medicine(p):
    p.shadow(56)
    p.cylinder(-22, -8, 0, 17, 40, WHITE, 4)
    p.cylinder(-22, -8, 40, 13, 10, RED, 4)
    p.cylinder(14, 4, 0, 14, 28, BLUE, 4)
    p.cylinder(14, 4, 28, 10, 8, STEEL, 4)
    x, y = flat(-22, -8, 18)
    p.path(f"M{x} {y - 9}V{y + 9}M{x - 9} {y}H{x + 9}", "none", CASH[1], 7)


@product("LivingSpace")
def bunk(p):
    p.ground = 96
    p.shadow(70)
    for z in (4, 40):
        p.box(-44, -18, z, 88, 36, 6, STEEL, 5)
        p.box(-42, -16, z + 6, 84, 32, 7, OLIVE, 4)
        p.box(-42, -14, z + 12, 20, 28, 6, WHITE, 4)
    for x, y in ((-46, 16), (42, 16), (42, -20)):
        p.box(x, y, 0, 4, 4, 62, STEEL, 4)


@product("WarehouseSpace", "ReserveSupplies")
def supplies(p):
    p.ground = 88
    p.shadow(72)
    p.box(-40, -30, 0, 40, 34, 30, WOOD)
    p.box(2, -30, 0, 38, 34, 26, OLIVE)
    p.box(-22, -26, 30, 36, 30, 24, WOOD)
    p.cylinder(-16, 24, 0, 14, 28, RED, 4)


@product("LandingParachutes")
def parachute(p):
    p.shadow(40, 0, 40)
    p.path("M-46 -22Q-44 -66 0 -66Q44 -66 46 -22Q34 -32 23 -22Q12 -32 0 -22Q-12 -32 -23 -22Q-34 -32 -46 -22Z", RED[1], INK, 5)
    p.path("M-23 -22Q-24 -56 0 -66Q24 -56 23 -22Q12 -32 0 -22Q-12 -32 -23 -22Z", WHITE[1], INK, 2.5)
    p.path("M-46 -22L-8 14M-23 -22L-4 14M23 -22L4 14M46 -22L8 14", "none", INK, 2.5)
    p.add('<g transform="translate(0 28) scale(.55)">')
    p.box(-22, -20, 0, 44, 40, 30, WOOD)
    p.end()


@product("AirStrike")
def air_strike(p):
    p.shadow(52, 6, 36)
    p.add('<g transform="rotate(38)">')
    p.path("M-60 -19H-44L-28 -8V8L-44 19H-60Z", RED[1], INK, 5)
    p.path("M-60 0H-30", "none", INK, 4)
    p.path("M-34 -9Q-4 -29 26 -19Q44 -11 52 0Q44 11 26 19Q-4 29 -34 9Z", OLIVE[1], INK, 5)
    p.path("M-28 -9Q-4 -23 24 -14Q-4 -14 -28 -4Z", OLIVE[3], OLIVE[3], 1)
    p.path("M30 -15Q36 0 30 15", "none", GOLD[1], 5)
    p.end()


@product("Arsenal")
def arsenal(p):
    """Two rifles on a rack."""
    p.ground = 95
    p.shadow(70)
    p.box(-50, -9, 0, 100, 18, 62, DARK)
    for z in (33, 4):
        p.on_left(-47, 9, z, 94, 27)
        rifle = "M2 7L24 4H56V7H91V12H64V16H57L61 27H51L47 16H37L33 27H24L27 16L4 21Z"
        p.path(rifle, INK, INK, 5)
        p.path(rifle, STEEL[0], STEEL[0], 0)
        p.path("M2 7L24 4V16L4 21Z", WOOD[0], WOOD[0], 0)
        p.path("M58 7H76V12H58Z", WOOD[0], WOOD[0], 0)
        p.end()


if __name__ == "__main__":
    for name in sys.argv[1:] or PRODUCTS:
        with Picture(name) as picture:
            PRODUCTS[name](picture)
