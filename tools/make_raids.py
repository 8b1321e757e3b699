#!/usr/bin/env python3
"""Writes the tables of the daily raid and of the squad raid.

Health, cash and power are taken from the missions, so run this again after tools/make_missions.py. docs/raids.md explains the numbers.
"""
from tables import read, write

# A player reaches a milestone when his damage equals the boss's health. After that the boss has more health. It suits the power for
# mission 25 at first, then for mission 30, and so on.
FIRST_MISSION, MISSIONS_PER_MILESTONE, MILESTONES = 25, 5, 12
RAID_PAYS = 0.4  # a raid pays this part of what its mission pays, because it only takes a minute
MISSIONS = {int(row["battleInfoID"]): row for row in read("Map/ConfigBattleUpBurningTown_4.43.txt")}
ZOMBIES = {row["zombieId"]: row for row in read("Zombie/ConfigZombie.txt")}
SCENES = {row["SceneName"]: row["ID"] for row in read("ConfigLoadScene.txt")}
PLACES = {row["picAtPos"]: row["idPosition"] for row in reversed(read("Map/ConfigPosition.txt"))}
PUNK, CLERK, POSTMAN = 1, 2, 3

# The bosses of the daily raid, who take turns. `zombie` is a row of ConfigZombie, `point` a spawn point, and `settings` the rest of the
# column bossStr, as in tools/make_missions.py. With the power for mission 25, a player needs 20 seconds for the `health`. The escort comes
# again and again.
DAILY = [
    dict(zombie=323, scene="City", point=15, health=5000, escort=[(PUNK, 2), (CLERK, 2)]),
    dict(zombie=324, scene="Jungle1", point=17, health=3000, escort=[(CLERK, 1)]),
    dict(zombie=344, scene="RailRoad", point=18, settings="-1;0", health=3000, escort=[(CLERK, 2), (POSTMAN, 1)]),
    dict(zombie=343, scene="Harbour", point=16, settings="-1;0", health=3000, escort=[(PUNK, 1), (POSTMAN, 1)]),
    dict(zombie=347, scene="City", point=15, settings="-1;0", health=3000, escort=[(PUNK, 2), (CLERK, 1)]),
    dict(zombie=352, scene="ZombieHouse", point=17, settings="-1;0;1;2", health=2500, escort=[(CLERK, 1)]),
]
SECONDS = 60
TRIES = 2  # each day

# The bosses of the squad raid. `zombie` is the id in the list of bosses, and `like` the row of ConfigZombie that is copied for it.
SQUAD = [
    dict(zombie=9001, like=329, scene="City", waves=[[(PUNK, 3)], [(CLERK, 4)], [(POSTMAN, 5)]]),
    dict(zombie=9004, like=330, scene="City", waves=[[(CLERK, 3)], [(PUNK, 4)], [(POSTMAN, 5)]]),
]


def at_milestone(number, column):
    """The value of a column for the mission of a milestone."""
    return float(MISSIONS[FIRST_MISSION + MISSIONS_PER_MILESTONE * number][column])


def rounded(value):
    return f"{value:.4g}"


daily = [boss for boss in DAILY if str(boss["zombie"]) in ZOMBIES]
bosses = daily + SQUAD

# ---- The battles and their waves
battles, waves = [], []
for number, boss in enumerate(bosses, 1):
    is_daily = boss in daily
    boss["battle"] = number
    battles.append(dict(MISSIONS[FIRST_MISSION], battleInfoID=number, idPosition=PLACES[boss["scene"]], paymoney=0, type="", bossID=boss["zombie"],
                        strSetWeather=0, missionID=number, bossStr=f"{boss.get('point', 0)};{boss.get('settings', '')}".rstrip(";"), gift="", IDZombiePreview=boss["zombie"], PlayerPos=0, SpawnV2=0))
    for wave, rows in enumerate([boss["escort"]] if is_daily else boss["waves"], 1):
        for place, (zombie, count) in enumerate(rows):
            waves.append(dict(ID=len(waves) + 1, Mission=number, Wave=wave, Alert=0, IDZombie=zombie, Number=count, Position=1 + place, Speed=ZOMBIES[str(zombie)]["zombieSpeed"],
                              timeWaitingSpawn=6 + 2 * place, maxZombies=6, timeDelay=3, strAction="", spawnImmediately=0, highlightColor=0,
                              baseScore=10, bonusForAR=0))
write("RaidBoss/ConfigBattleRaidBoss.txt", battles)
write("Raidboss/RaidbossConfigMission.txt", waves)

# ---- The bosses with their health, and their escort as in ConfigZombie
escort = sorted({row["IDZombie"] for row in waves})
write("RaidBoss/ConfigZombieRaidBossV2.txt",
      [dict(ZOMBIES[str(boss["zombie"])], totalHP=boss["health"]) for boss in daily] + [dict(ZOMBIES[str(boss["like"])], zombieId=boss["zombie"]) for boss in SQUAD] +
      [ZOMBIES[str(zombie)] for zombie in escort])
write("RaidBoss/RaidbossConfig.txt", [
    dict(id=number, sceneId=SCENES[boss["scene"]], battleId=number, positionConfigId=PLACES[boss["scene"]], playerPosIdRaw=0,
         bossSpawnPosId=boss["point"], bossId=boss["zombie"], rewardScaleId=1, battleTime=SECONDS, limitPerDay=TRIES)
    for number, boss in enumerate(daily, 1)])
write("RaidBoss/ConfigRaidBossScene.txt", [dict(Id=number, SceneId=SCENES[scene], SceneNamePic=scene)
                                           for number, scene in enumerate(dict.fromkeys(boss["scene"] for boss in bosses), 1)])

# ---- Health and cash of each milestone
strength = [at_milestone(number, "biasHealthZombie") for number in range(MILESTONES)]
write("Raidboss/ConfigRaidBossHPScale.txt",
      [dict(id=number + 1, mileStone=number, biasHP=rounded(health / strength[0])) for number, health in enumerate(strength)])
cash = [RAID_PAYS * at_milestone(number, "gamemoney") for number in range(MILESTONES)]
step = round((cash[-1] - cash[0]) / (MILESTONES - 1), -2)
write("Raidboss/ConfigRewardScaleRaidBoss.txt", [
    dict(id=1, cashRatio=0, cashStart=int(step), cashBase=int(cash[0] - 2 * step), commonRate=0.5, uncommonRate=1, rareRate=3, legendaryRate=15)])
write("Raidboss/ConfigRaidBossBoxGacha.txt", [dict(id=1, mileStone=0, boxId=1), dict(id=2, mileStone=3, boxId=2), dict(id=3, mileStone=8, boxId=5)])

# ---- The squad raid: the list of bosses, the boxes for each rank, and how the shared health is divided among the boss's servants
write("RaidBoss/RaidbossBossList.txt", [
    dict(id=number, requiredItemId=0, mainPicName=picture, smallPicName=picture, bossId=boss, labelPicName="Boss")
    for number, (boss, picture) in enumerate([(9001, "Rocky"), (9002, "Queen"), (9004, "Chief")], 1)])
write("RaidBoss/RaidbossRankingGacha_v2.txt", [
    dict(id=3 * rank + place + 1, rank=rank, gift=box, amount=1, rate=rate, bossId=0)
    for rank, boxes in enumerate([[("Vip", 50), ("High", 50)], [("High", 60), ("Normal", 40)], [("Normal", 100)]])
    for place, (box, rate) in enumerate(boxes)])
write("RaidBoss/ConfigRaidBossHPContributeOnWave.txt",
      [dict(battleid=boss["battle"], wave=wave, hprate=wave) for boss in SQUAD for wave in range(1, len(boss["waves"]) + 1)])
kinds = {ZOMBIES[str(zombie)]["zombieType"]: ZOMBIES[str(zombie)]["name"] for zombie in reversed(escort)}
write("RaidBoss/ConfigRaidBossHPContributeOnZombie.txt",
      [dict(zombietype=kind, zombiename=name, hatid=0, shieldid=0, hprate=5) for kind, name in kinds.items()])
