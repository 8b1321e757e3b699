#!/usr/bin/env python3
"""Writes the packs of guns and skins that players can buy for real money: a deal for each gun from the third on, and a deal of three
skins for each gun in SKIN_DEALS. Run it after you have changed the table of guns or tools/skins.toml.

All other packs are rows that you write yourself (docs/shop.md)."""
import tables

PREFIX = "com.pellix.blazmora.vovadez.promo."
GUN_DEALS = 14  # the platform's store has this number of products for gun deals
GUN_PRICES = [2.99, 2.99, 3.99, 3.99, 4.99, 4.99, 5.99, 5.99, 6.99, 7.99, 8.99, 9.99, 11.99, 12.99]
FIRST_GUN_DEAL, FIRST_SKIN_DEAL, FIRST_PRODUCT = 24, 70, 200
GUN_DEAL_TEXT, SKIN_DEAL_TEXT = 28120, 28121
# The platform's store has a product for the skins of each of these guns. The first word is a part of the product's name.
SKIN_DEALS = dict(ac12="AC12", ak47="AK47", blaster="Blaster", brokenthor="BrokenThor", chainsaw="ChainSaw",
                  flamethrower="FlameThrower", laser="Laser", m249="M249", magnum="Magnum", mgl40="MGL", minigun="Minigun",
                  multiray="MultiRayLaser", p90="P90", rocket="RocketLauncher", smokinghorizon="SmokingHorizon",
                  vulcan="Vulcan")
GOLD = "1"  # the price type of things that cost gold
# The gold that a deal gives for a dollar. The middle pack of gold in the shop gives half as much, so the deal's "-50%" is true.
GOLD_AT_HALF_PRICE = 180

guns = [row["picName"] for row in tables.read("AllItem/ConfigWeapon_4.92.txt")]
packs, items, products = [], [], []


def skins_of(gun):
    """The skins of a gun that cost gold, the cheapest first. Group "A" is on sale, the others are announced only."""
    sold = [row for row in tables.read("AllItem/ConfigSkinForSale.txt")
            if row["picName"] == gun and row["pricetype"] == GOLD and row["group"] == "A"]
    return sorted(sold, key=lambda row: int(row["price"]))


def half_price(worth):
    """The price in dollars of things that are worth so much gold. It ends in .49 or .99."""
    return round(2 * worth / GOLD_AT_HALF_PRICE) / 2 - 0.01


def add_pack(number, product, price, contents, **columns):
    """`contents` lists (kind, amount, name of the gun or skin, gold that a player gets if he owns it already)."""
    sku = PREFIX + product
    packs.append(dict.fromkeys(tables.read_header("Promotion/ConfigPromotionPacks.txt"), "") | dict(
        id=number, sku=sku, purchaseId=FIRST_PRODUCT + number, priceDisplay=price, oldPrice=round(2 * price + 0.01, 2),
        saleOff="-50%", missionExpire=999999999, layer=1, sessionPlayed=0, purchaseProfile=0, playingDate=0, limitShow=False,
        triggerPopUp=True, fromVersion=0) | columns)
    products.append(dict(id=FIRST_PRODUCT + number, sku=sku, ProductType="Consumable", DefaultPrice=round(price * 100)))
    for place, (kind, amount, name, gold) in enumerate(contents, 1):
        items.append(dict(id=10 * number + place, sku=sku, str_itemType=kind, amount=amount, gunPic=name, convertGold=gold,
                          convertCash=0))


for place, gun in list(enumerate(guns))[2:2 + GUN_DEALS]:
    deal = place - 1
    skin, price = skins_of(gun)[0], GUN_PRICES[deal - 1]
    gold = 50 * round((GOLD_AT_HALF_PRICE * price - int(skin["price"])) / 50)
    add_pack(FIRST_GUN_DEAL + deal - 1, f"gundeal{deal}", price,
             [("WEAPON", 1, gun, 120), ("WEAPON_SKIN", 1, f"{gun}_{skin['skinIndex']}", int(skin["price"]) // 2),
              ("GOLD", gold, "", 0)],
             title=GUN_DEAL_TEXT, limitedTime=7200, missionUnlock=5, priorityPopUp=1, pacingMission=6, orderInShop=20,
             strPackFormat="FORMAT_1", strPackType="GUN_RECOMMENDATION", gunReccomend=gun)

for number, (word, gun) in enumerate(SKIN_DEALS.items(), FIRST_SKIN_DEAL):
    skins = skins_of(gun)[:3] if gun in guns else []
    if len(skins) < 3:
        continue
    worth = sum(int(skin["price"]) for skin in skins)
    add_pack(number, f"skindeal.{word}", half_price(worth),
             [("WEAPON_SKIN", 1, f"{gun}_{skin['skinIndex']}", int(skin["price"]) // 2) for skin in skins],
             title=SKIN_DEAL_TEXT, limitedTime=4320, missionUnlock=7, priorityPopUp=1, pacingMission=8, orderInShop=30,
             strPackFormat="FORMAT_6", strPackType="SKIN_COMBO", gunReccomend=gun)

tables.write("Promotion/ConfigPromotionPacks/Guns.txt", packs)
tables.write("Promotion/ConfigPromotionPacksItems/Guns.txt", items)
tables.write("ConfigSKU/Guns.txt", products)
