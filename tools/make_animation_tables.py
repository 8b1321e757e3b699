#!/usr/bin/env python3
"""Writes the animation tables of the classic enemies to assets/Config/Animation/.

Their ids are places in lists, which nobody wants to count by hand. docs/enemy_kinds.md tells how a set is played.
"""
from pathlib import Path

FOLDER = Path(__file__).parent.parent / "assets/Config/Animation"

# ZombieState, as "CurrentStatus" holds it
IDLE, MOVE, ATTACK, HIT, DEAD, CHANGE, THROW, LANDING, JUMP = 1, 2, 3, 4, 5, 6, 11, 22, 23
HOWL, RUN, CHARGE, CHARGED_BLOW, MOVE_BACK, FAIL, HOWL_BACK, WAIT = 13, 14, 15, 16, 17, 18, 19, 20
# In the order of "ActionPart", from 1
PARTS = ["Head", "BodyUpper", "BodyBelow", "LeftArmUpper", "LeftArmBelow", "RightArmUpper", "RightArmBelow",
         "LeftLegUpper", "LeftLegBelow", "RightLegUpper", "RightLegBelow"]


def when(status, **others):
    """A value in a list is one that the variable must not have."""
    tests = {"CurrentStatus": status, **others}
    return ",".join(f"int<{name}>!=<{value[0]}>" if isinstance(value, list) else f"int<{name}>==<{value}>"
                    for name, value in tests.items())


class Set:
    """Every state plays a copy of its own of a clip below assets/Animation/, and so has its own events."""

    def __init__(self, idle, clip):
        self.clips, self.states, self.transitions = [], [], []
        self.state(idle, clip, "Idle", loops=True)

    def state(self, name, clip, kind, loops=False):
        number = len(self.states)
        self.clips.append([number, name if number else "Idle", "Assets/Resources/Animation/" + clip,
                           "Loop" if loops else "Once", 0])
        self.states.append([number, name, number, kind])
        return number

    def lead(self, source, target, condition, fade):
        self.transitions.append([len(self.transitions), source, target, condition, "CrossFade" if fade else "Play", fade])

    def once(self, name, clip, kind, *conditions, fade=0.08, back=0.18, then=0):
        """From any state, and on to another when it is over. Each condition must test what the manager clears."""
        number = self.state(name, clip, kind)
        for condition in conditions:
            self.lead(-1, number, condition, fade)
        if then is not None:
            self.lead(number, then, f"ExitTime<{number}>", back)

    def gait(self, name, clip, speed, **which):
        number = self.state(name, clip, f"Move|{speed}", loops=True)
        self.lead(0, number, when(MOVE, **which), 0.25)
        self.lead(number, 0, when(IDLE), 0.25)
        return number

    def any_other(self, status, name, clip, kind, then=0):
        self.once(name, clip, kind, when(status, ActionPart=[0]), when(status, ActionSkill=[0]), then=then)

    def death(self, name, clip, **which):
        if which:
            self.once(name, clip, "Dead", when(DEAD, **which), then=None)
        else:
            self.any_other(DEAD, name, clip, "Dead", then=None)

    def change(self, name, clip, manager, end, end_clip):
        """At `end` another manager takes over."""
        self.once(name, clip, "ChangeState", when(CHANGE, NextState=manager), back=0.05,
                  then=self.state(end, end_clip, "None", loops=True))

    def jumps(self, prefix):
        # The body is put where the clip has taken its feet, so none fades out.
        for number, (name, clip) in enumerate([("JumpNow", "Leap"), ("StepUpFenceAndJump", "Vault"), ("StepUp", "Vault")], 1):
            self.once(prefix + name, "Classic/" + clip, "None", when(JUMP, JumpType=number), back=0)

    def write(self, word):
        for table, header, rows in [("Animations", "id name fileName wrapMode layer", self.clips),
                                    ("States", "id name animID type", self.states),
                                    ("Transitions", "id sourceStateID destStateID condition playMode fadeLength", self.transitions)]:
            lines = [header.split()] + rows
            (FOLDER / f"{word}_{table}.txt").write_text("".join("\t".join(map(str, line)) + "\n" for line in lines))


def upright():
    """What all walkers have."""
    tables = Set("Normal.Idle", "Walker/Idle")
    tables.jumps("Move.")
    for name, clip in [("ClimbUp", "ClimbUp"), ("CreepOut", "ClimbUp"), ("FallDown", "DropIn")]:
        tables.once("Appear." + name, "Upright/" + clip, "Appear" + name)
    for name, skill, clip in [("Lightning", 3, "Shock"), ("Electric", 15, "Shock"), ("OnFire1", 7, "Burn")]:
        tables.once("BeHit." + name, "Upright/" + clip, "BeHit", when(HIT, ActionSkill=skill))
    return tables


def walker():
    tables = upright()
    gaits = [("Walk1", "Reach", 1.06), ("Walk2", "Limp", 1.03), ("Walk3", "Lurch", 1.06)]
    gaits += [(f"WalkFast{n}", "Hurry", 1.63) for n in (1, 2, 3)] + [(f"Run{n}", "Run", 2) for n in (1, 2, 3)]
    for number, (name, clip, speed) in enumerate(gaits, 1):
        tables.gait("Move.Move" + name, "Upright/" + clip, speed, MoveType=number)
    for name, number, clip, moment in [("LeftHandDown", 1, "ClawDownL", 0.3), ("LeftHandUp", 2, "ClawUpL", 0.32),
                                       ("RightHandDown", 3, "ClawDownR", 0.3), ("RightHandUp", 4, "ClawUpR", 0.32),
                                       ("RightHandStick", 11, "ClawDownR", 0.3), ("Head", 32, "Bite", 0.56)]:
        tables.once("Attack." + name, "Upright/" + clip, f"Attack|{moment}", when(ATTACK, AttackType=number), fade=0.15)
    for name, skill in [("OnFire2", 8), ("OnFire3", 9)]:
        tables.once("BeHit." + name, "Upright/Burn", "BeHit", when(HIT, ActionSkill=skill))
    flinches = ["Walker/HitHead", "Walker/HitChest", "Upright/HitBelly"]
    flinches += ["Upright/" + clip for clip in ("HitArmL", "HitArmR", "StumbleL", "StumbleR") for _ in range(2)]
    for number, (part, clip) in enumerate(zip(PARTS, flinches), 1):
        tables.once("BeHit." + part, clip, "BeHit", when(HIT, ActionPart=number))
    tables.any_other(HIT, "BeHit.Fire", "Walker/HitChest", "BeHit")
    tables.death("Dead.Head1", "Walker/KnockedBack", ActionPart=1)
    tables.death("Dead.BodyUpper1", "Walker/KnockedBack", ActionPart=2)
    tables.death("Dead.SpecState", "Classic/FallForward", ActionSkill=4)
    tables.death("Dead.BodyBelow", "Classic/FallForward")
    tables.change("Normal.BeforeCrawl", "Upright/Collapse", 2, "Normal.CrawlIdle", "Upright/CrawlIdle")
    return tables


walker().write("Walk")

athlete = walker()
athlete.gait("Move.MoveRushAttack", "Upright/Run", 1, MoveType=11)
athlete.once("Attack.RushAttack", "Upright/Bite", "Attack|0.56", when(ATTACK, AttackType=13))
athlete.write("Athlete")

scientist = upright()
for name, number, clip, speed in [("Walk1", 1, "Limp", 1.03), ("WalkFast1", 4, "Hurry", 1.63), ("Run1", 7, "Run", 2)]:
    scientist.gait("Move.Move" + name, "Upright/" + clip, speed, MoveType=number)
scientist.once("Attack2", "Classic/Toss", "Attack|0.12|0.74", when(ATTACK, AttackType=10))
scientist.once("Attack", "Classic/Toss", "Attack|0.12|0.74", when(ATTACK, AttackType=[0]))
scientist.once("BeHit.Head", "Walker/HitHead", "BeHit", when(HIT, ActionPart=1))
scientist.any_other(HIT, "BeHit.Body", "Walker/HitChest", "BeHit")
scientist.death("Dead", "Walker/KnockedBack")
scientist.write("Scientist")

crawler = Set("Crawl.Idle", "Upright/CrawlIdle")
crawler.gait("Crawl.Move", "Upright/Crawl", 1)
crawler.jumps("Crawl.")
crawler.once("CrawlAttack.LeftHand", "Upright/CrawlClawL", "Attack|0.37", when(ATTACK, AttackType=1))
crawler.once("CrawlAttack.RightHand", "Upright/CrawlClawR", "Attack|0.37", when(ATTACK, AttackType=2))
crawler.any_other(HIT, "BeHitCrawl.BodyUpper", "Upright/CrawlHit", "BeHit")
crawler.death("DeadCrawl.BodyUpper", "Classic/CrawlDie")
crawler.write("Crawl")

bearer = Set("BringShield.Idle", "Walker/Idle")
bearer.gait("BringShield.Move", "Upright/Limp", 1.03)
bearer.once("BringShield.Attack", "Upright/ClawDownL", "Attack|0.3", when(ATTACK, AttackType=[0]))
bearer.any_other(HIT, "BeHitBS.BodyUpper", "Walker/HitChest", "BeHit")
bearer.death("DeadBS.BodyUpper", "Walker/KnockedBack")
bearer.change("BringShield.BeforeCrawl", "Upright/Collapse", 2, "BringShield.CrawlIde", "Upright/CrawlIdle")
bearer.once("BringShield.NormalIde", "Walker/Idle", "None", when(CHANGE, NextState=1), then=None)
bearer.write("BringShield")

spitter = walker()
spitter.once("Normal.Throw", "Upright/Spit", "Throw|0.43", when(THROW, AttackType=[0]))
spitter.write("Spitter")


def creature(kind, reactions, idle, move, speed, attack, moment, hit, death):
    """A kind with one clip for each thing that it does."""
    tables = Set(kind + ".Idle", idle)
    tables.gait(kind + ".Move", move, speed)
    tables.once(kind + ".Attack", attack, f"Attack|{moment}", when(ATTACK, AttackType=[0]), fade=0.15)
    tables.any_other(HIT, f"BeHit{reactions}.BodyUpper", hit, "BeHit")
    tables.death(f"Dead{reactions}.BodyBelow", death)
    return tables


def four_legged(kind, move, speed, death):
    return creature(kind, kind, "FourLegged/Idle", move, speed, "FourLegged/Bite", 0.45, "FourLegged/Hit", death)


creature("CrawlCeiling", "CC", "Classic/Hang", "Classic/HangCrawl", 1.1, "Classic/HangLash", 0.5, "Classic/HangHit",
         "Classic/HangHit").write("CrawlCeiling")
creature("Desmodus", "CC", "Winged/Flap", "Winged/Flap", 4, "Winged/Strike", 0.45, "Winged/Hit", "Winged/Hit").write("Desmodus")
four_legged("Boomer", "FourLegged/Gallop", 3.6, "Classic/Swell").write("Boomer")

dog = four_legged("Dog", "FourLegged/Gallop", 3.6, "Classic/KeelOver")
dog.once("Appear.CreepOut", "Classic/CreepOut", "AppearCreepOut", back=0)
dog.write("Dog")

toad = four_legged("Toad", "FourLegged/Gallop", 3.6, "Classic/Swell")
landing = toad.state("Toad.ToEarth", "FourLegged/Hit", "None")
toad.lead(1, landing, when(LANDING), 0.05)
toad.lead(landing, 0, f"ExitTime<{landing}>", 0.1)
toad.write("Toad")


# ---- Bosses

def boss(prefix, hit, death, idle="Boss/Stand", stagger="Boss/Stagger"):
    """They flinch only when their armour is gone, and that is a hit by no part and the skill of fire."""
    tables = Set(prefix + "Idle", idle)
    tables.any_other(HIT, hit, stagger, "BeHit")
    tables.death(death, "Boss/Topple")
    return tables


rocky = boss("Boss.", "BeHitBoss.Fire", "DeadBoss.BodyBelow")
march = rocky.gait("Boss.Move", "Boss/March", 1.45)  # at their size
rocky.once("Boss.AttackLeftHand", "Brute/Smash", "Attack|0.56", when(ATTACK, AttackType=1), fade=0.15)
rocky.once("Boss.AttackRightHand", "Boss/ArmSlam", "Attack|0.46", when(ATTACK, AttackType=2), fade=0.15)
rocky.once("Boss.Throw", "Boss/Hurl", "Throw|0.56", when(THROW, AttackType=[0]), fade=0.15)
rocky.lead(march, len(rocky.states) - 1, f"ExitTime<{march}>", 0.25)  # nobody asks him to: he does after each march
rocky.once("Appear.FallDown", "Upright/DropIn", "AppearFallDown")
rocky.write("Boss")

troll = boss("Troll.", "Troll.Behit.Fire", "Troll.Dead.BodyBelow")
coming = troll.gait("Troll.Move", "Boss/March", 14.5)  # his manager tells ten times his speed


def step(name, clip, kind="None", loops=False):
    return troll.state("Troll." + name, clip, kind, loops)


howl, run, wait = step("Howl", "Boss/Howl"), step("Run", "Upright/Run", "Move|15", True), step("WaitingToAttack", "Boss/Stand", loops=True)
attack, charge = step("Attack", "Boss/ArmSlam", "Attack|0.46"), step("Increase", "Boss/Charge")
blow, fail = step("PowHit", "Boss/Charged", "PowHit|0.34"), step("PowFail", "Boss/Stagger")
back, howl_back = step("MoveBack", "Upright/Run", "Move|-15", True), step("HowlBack", "Boss/Howl")
for source, target, status, waits in [
        (coming, howl, HOWL, False), (howl, run, RUN, True), (0, run, RUN, False), (run, wait, WAIT, False), (wait, 0, IDLE, False),
        (0, attack, ATTACK, False), (attack, charge, None, True), (charge, blow, CHARGED_BLOW, False), (charge, fail, FAIL, False),
        (blow, back, None, True), (fail, back, MOVE_BACK, True), (back, howl_back, HOWL_BACK, False),
        (howl_back, back, MOVE_BACK, True), (back, coming, MOVE, False)]:
    tests = [when(status)] if status else []
    troll.lead(source, target, ",".join(tests + [f"ExitTime<{source}>"] * waits), 0.2)
troll.write("Troll")

chief = boss("", "BeHit", "Dead")
chief.gait("Move", "Boss/March", 1.4)
chief.once("Attack", "Boss/Baton", "Attack|0.6", when(ATTACK, AttackType=[0]), fade=0.2)
chief.once("AppearJump", "Upright/DropIn", "AppearJump", when(7, AppearType=10), back=0.2)
chief.write("Boss_Chief")
