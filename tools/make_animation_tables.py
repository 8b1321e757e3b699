#!/usr/bin/env python3
"""Writes the animation tables of the classic enemies to assets/Config/Animation/.

Each enemy has a set of three tables: clips, states and transitions. They refer to each other by row numbers, which this script counts.
docs/enemy_kinds.md explains how the game plays a set.
"""
from pathlib import Path

FOLDER = Path(__file__).parent.parent / "assets/Config/Animation"

# The values of ZombieState in the code. The variable "CurrentStatus" holds one of them.
IDLE, MOVE, ATTACK, HIT, DEAD, CHANGE, APPEAR, THROW, LANDING, JUMP = 1, 2, 3, 4, 5, 6, 7, 11, 22, 23
HOWL, RUN, CHARGE, CHARGED_BLOW, MOVE_BACK, FAIL, HOWL_BACK, WAIT = 13, 14, 15, 16, 17, 18, 19, 20
JUMPS_IN = 10  # the value of AnimAppearType for a jump
# The parts of the body. The variable "ActionPart" is the number of a part in this list, from 1, or 0 for none.
PARTS = ["Head", "BodyUpper", "BodyBelow", "LeftArmUpper", "LeftArmBelow", "RightArmUpper", "RightArmBelow",
         "LeftLegUpper", "LeftLegBelow", "RightLegUpper", "RightLegBelow"]
ANY = "any"  # for `when`: any value except 0


def when(status, **variables):
    """A condition: the enemy's state, and the values that further variables must have."""
    tests = {"CurrentStatus": status, **variables}
    return ",".join(f"int<{name}>!=<0>" if value is ANY else f"int<{name}>==<{value}>" for name, value in tests.items())


class AnimationSet:
    """The three tables of an enemy. State 0 is the idle state. Each state has a row of its own in the table of clips, even if another state
    shows the same clip, because the events of a clip belong to its row."""

    def __init__(self, idle, clip):
        self.clips, self.states, self.transitions = [], [], []
        self.add_state(idle, clip, "Idle", loops=True)

    def add_state(self, name, clip, kind, loops=False):
        number = len(self.states)
        self.clips.append([number, name if number else "Idle", "Assets/Resources/Animation/" + clip,
                           "Loop" if loops else "Once", 0])
        self.states.append([number, name, number, kind])
        return number

    def add_transition(self, source, target, condition, fade):
        """A `source` of -1 stands for every state."""
        self.transitions.append([len(self.transitions), source, target, condition, "CrossFade" if fade else "Play", fade])

    def add_reaction(self, name, clip, kind, *conditions, fade=0.08, back=0.18, then=0):
        """A state that begins from every other state, as soon as one of the conditions is true. When its clip is over, the state `then`
        follows, or none if it is None.

        "CurrentStatus" keeps its value. So each condition must also test a variable that the enemy's state manager clears afterwards.
        Otherwise the state would begin again and again."""
        number = self.add_state(name, clip, kind)
        for condition in conditions:
            self.add_transition(-1, number, condition, fade)
        if then is not None:
            self.add_transition(number, then, f"ExitTime<{number}>", back)

    def add_gait(self, name, clip, speed, **variables):
        """A way of walking. `speed` is the speed in metres per second at which the feet of the clip don't slide."""
        number = self.add_state(name, clip, f"Move|{speed}", loops=True)
        self.add_transition(0, number, when(MOVE, **variables), 0.25)
        self.add_transition(number, 0, when(IDLE), 0.25)
        return number

    def add_default_reaction(self, status, name, clip, kind, then=0):
        """For hits or deaths by any part or skill. Earlier reactions come first, so this one only shows what they leave out."""
        self.add_reaction(name, clip, kind, when(status, ActionPart=ANY), when(status, ActionSkill=ANY), then=then)

    def add_death(self, name, clip, **variables):
        if variables:
            self.add_reaction(name, clip, "Dead", when(DEAD, **variables), then=None)
        else:
            self.add_default_reaction(DEAD, name, clip, "Dead", then=None)

    def add_change(self, name, clip, manager, end, end_clip):
        """For enemies that begin to crawl. The clip leads to the state `end`, where the state manager of this number takes over."""
        self.add_reaction(name, clip, "ChangeState", when(CHANGE, NextState=manager), back=0.05,
                  then=self.add_state(end, end_clip, "None", loops=True))

    def add_jumps(self, prefix):
        # These clips don't fade out: at their end, the game moves the enemy to the place that his feet have reached.
        for number, (name, clip) in enumerate([("JumpNow", "Leap"), ("StepUpFenceAndJump", "Vault"), ("StepUp", "Vault")], 1):
            self.add_reaction(prefix + name, "Classic/" + clip, "None", when(JUMP, JumpType=number), back=0)

    def write(self, word):
        for table, header, rows in [("Animations", "id name fileName wrapMode layer", self.clips),
                                    ("States", "id name animID type", self.states),
                                    ("Transitions", "id sourceStateID destStateID condition playMode fadeLength", self.transitions)]:
            lines = [header.split()] + rows
            (FOLDER / f"{word}_{table}.txt").write_text("".join("\t".join(map(str, line)) + "\n" for line in lines))


def upright():
    """The states that all walkers share."""
    tables = AnimationSet("Normal.Idle", "Walker/Idle")
    tables.add_jumps("Move.")
    for name, clip in [("ClimbUp", "ClimbUp"), ("CreepOut", "ClimbUp"), ("FallDown", "DropIn")]:
        tables.add_reaction("Appear." + name, "Upright/" + clip, "Appear" + name)
    for name, skill, clip in [("Lightning", 3, "Shock"), ("Electric", 15, "Shock"), ("OnFire1", 7, "Burn")]:
        tables.add_reaction("BeHit." + name, "Upright/" + clip, "BeHit", when(HIT, ActionSkill=skill))
    return tables


def walker():
    tables = upright()
    gaits = [("Walk1", "Reach", 1.06), ("Walk2", "Limp", 1.03), ("Walk3", "Lurch", 1.06)]
    gaits += [(f"WalkFast{n}", "Hurry", 1.63) for n in (1, 2, 3)] + [(f"Run{n}", "Run", 2) for n in (1, 2, 3)]
    for number, (name, clip, speed) in enumerate(gaits, 1):
        tables.add_gait("Move.Move" + name, "Upright/" + clip, speed, MoveType=number)
    for name, number, clip, moment in [("LeftHandDown", 1, "ClawDownL", 0.3), ("LeftHandUp", 2, "ClawUpL", 0.32),
                                       ("RightHandDown", 3, "ClawDownR", 0.3), ("RightHandUp", 4, "ClawUpR", 0.32),
                                       ("RightHandStick", 11, "ClawDownR", 0.3), ("Head", 32, "Bite", 0.56)]:
        tables.add_reaction("Attack." + name, "Upright/" + clip, f"Attack|{moment}", when(ATTACK, AttackType=number), fade=0.15)
    for name, skill in [("OnFire2", 8), ("OnFire3", 9)]:
        tables.add_reaction("BeHit." + name, "Upright/Burn", "BeHit", when(HIT, ActionSkill=skill))
    flinches = ["Walker/HitHead", "Walker/HitChest", "Upright/HitBelly"]
    flinches += ["Upright/" + clip for clip in ("HitArmL", "HitArmR", "StumbleL", "StumbleR") for _ in range(2)]
    for number, (part, clip) in enumerate(zip(PARTS, flinches), 1):
        tables.add_reaction("BeHit." + part, clip, "BeHit", when(HIT, ActionPart=number))
    tables.add_default_reaction(HIT, "BeHit.Fire", "Walker/HitChest", "BeHit")
    tables.add_death("Dead.Head1", "Walker/KnockedBack", ActionPart=1)
    tables.add_death("Dead.BodyUpper1", "Walker/KnockedBack", ActionPart=2)
    tables.add_death("Dead.SpecState", "Classic/FallForward", ActionSkill=4)
    tables.add_death("Dead.BodyBelow", "Classic/FallForward")
    tables.add_change("Normal.BeforeCrawl", "Upright/Collapse", 2, "Normal.CrawlIdle", "Upright/CrawlIdle")
    return tables


walker().write("Walk")

athlete = walker()
athlete.add_gait("Move.MoveRushAttack", "Upright/Run", 1, MoveType=11)
athlete.add_reaction("Attack.RushAttack", "Upright/Bite", "Attack|0.56", when(ATTACK, AttackType=13))
athlete.write("Athlete")

scientist = upright()
for name, number, clip, speed in [("Walk1", 1, "Limp", 1.03), ("WalkFast1", 4, "Hurry", 1.63), ("Run1", 7, "Run", 2)]:
    scientist.add_gait("Move.Move" + name, "Upright/" + clip, speed, MoveType=number)
scientist.add_reaction("Attack2", "Classic/Toss", "Attack|0.12|0.74", when(ATTACK, AttackType=10))
scientist.add_reaction("Attack", "Classic/Toss", "Attack|0.12|0.74", when(ATTACK, AttackType=ANY))
scientist.add_reaction("BeHit.Head", "Walker/HitHead", "BeHit", when(HIT, ActionPart=1))
scientist.add_default_reaction(HIT, "BeHit.Body", "Walker/HitChest", "BeHit")
scientist.add_death("Dead", "Walker/KnockedBack")
scientist.write("Scientist")

crawler = AnimationSet("Crawl.Idle", "Upright/CrawlIdle")
crawler.add_gait("Crawl.Move", "Upright/Crawl", 1)
crawler.add_jumps("Crawl.")
crawler.add_reaction("CrawlAttack.LeftHand", "Upright/CrawlClawL", "Attack|0.37", when(ATTACK, AttackType=1))
crawler.add_reaction("CrawlAttack.RightHand", "Upright/CrawlClawR", "Attack|0.37", when(ATTACK, AttackType=2))
crawler.add_default_reaction(HIT, "BeHitCrawl.BodyUpper", "Upright/CrawlHit", "BeHit")
crawler.add_death("DeadCrawl.BodyUpper", "Classic/CrawlDie")
crawler.write("Crawl")

bearer = AnimationSet("BringShield.Idle", "Walker/Idle")
bearer.add_gait("BringShield.Move", "Upright/Limp", 1.03)
bearer.add_reaction("BringShield.Attack", "Upright/ClawDownL", "Attack|0.3", when(ATTACK, AttackType=ANY))
bearer.add_default_reaction(HIT, "BeHitBS.BodyUpper", "Walker/HitChest", "BeHit")
bearer.add_death("DeadBS.BodyUpper", "Walker/KnockedBack")
bearer.add_change("BringShield.BeforeCrawl", "Upright/Collapse", 2, "BringShield.CrawlIde", "Upright/CrawlIdle")
bearer.add_reaction("BringShield.NormalIde", "Walker/Idle", "None", when(CHANGE, NextState=1), then=None)
bearer.write("BringShield")

spitter = walker()
spitter.add_reaction("Normal.Throw", "Upright/Spit", "Throw|0.43", when(THROW, AttackType=ANY))
spitter.write("Spitter")


def creature(kind, reactions, idle, move, speed, attack, moment, hit, death):
    """An enemy with a single clip for each action. `moment` is the part of the attack's clip after which the blow lands."""
    tables = AnimationSet(kind + ".Idle", idle)
    tables.add_gait(kind + ".Move", move, speed)
    tables.add_reaction(kind + ".Attack", attack, f"Attack|{moment}", when(ATTACK, AttackType=ANY), fade=0.15)
    tables.add_default_reaction(HIT, f"BeHit{reactions}.BodyUpper", hit, "BeHit")
    tables.add_death(f"Dead{reactions}.BodyBelow", death)
    return tables


def four_legged(kind, move, speed, death):
    return creature(kind, kind, "FourLegged/Idle", move, speed, "FourLegged/Bite", 0.45, "FourLegged/Hit", death)


creature("CrawlCeiling", "CC", "Classic/Hang", "Classic/HangCrawl", 1.1, "Classic/HangLash", 0.5, "Classic/HangHit",
         "Classic/HangHit").write("CrawlCeiling")
creature("Desmodus", "CC", "Winged/Flap", "Winged/Flap", 4, "Winged/Strike", 0.45, "Winged/Hit", "Winged/Hit").write("Desmodus")
four_legged("Boomer", "FourLegged/Gallop", 3.6, "Classic/Swell").write("Boomer")

dog = four_legged("Dog", "FourLegged/Gallop", 3.6, "Classic/KeelOver")
dog.add_reaction("Appear.CreepOut", "Classic/CreepOut", "AppearCreepOut", back=0)
dog.write("Dog")

toad = four_legged("Toad", "FourLegged/Gallop", 3.6, "Classic/Swell")
landing = toad.add_state("Toad.ToEarth", "FourLegged/Hit", "None")
toad.add_transition(1, landing, when(LANDING), 0.05)
toad.add_transition(landing, 0, f"ExitTime<{landing}>", 0.1)
toad.write("Toad")


# ---- Bosses

def boss(prefix, hit, death, idle="Boss/Stand", stagger="Boss/Stagger"):
    """Bosses only flinch when their armour breaks. The code reports this as a hit by fire on no particular part."""
    tables = AnimationSet(prefix + "Idle", idle)
    tables.add_default_reaction(HIT, hit, stagger, "BeHit")
    tables.add_death(death, "Boss/Topple")
    return tables


rocky = boss("Boss.", "BeHitBoss.Fire", "DeadBoss.BodyBelow")
march = rocky.add_gait("Boss.Move", "Boss/March", 1.45)  # faster than for a person, because bosses are larger
rocky.add_reaction("Boss.AttackLeftHand", "Brute/Smash", "Attack|0.56", when(ATTACK, AttackType=1), fade=0.15)
rocky.add_reaction("Boss.AttackRightHand", "Boss/ArmSlam", "Attack|0.46", when(ATTACK, AttackType=2), fade=0.15)
rocky.add_reaction("Boss.Throw", "Boss/Hurl", "Throw|0.56", when(THROW, AttackType=ANY), fade=0.15)
rocky.add_transition(march, len(rocky.states) - 1, f"ExitTime<{march}>", 0.25)  # he throws by himself after each march
rocky.add_reaction("Appear.FallDown", "Upright/DropIn", "AppearFallDown")
rocky.write("Boss")

troll = boss("Troll.", "Troll.Behit.Fire", "Troll.Dead.BodyBelow")
coming = troll.add_gait("Troll.Move", "Boss/March", 14.5)  # his state manager multiplies his speed by ten


def step(name, clip, kind="None", loops=False):
    return troll.add_state("Troll." + name, clip, kind, loops)


howl, run, wait = step("Howl", "Boss/Howl"), step("Run", "Upright/Run", "Move|15", True), step("WaitingToAttack", "Boss/Stand", loops=True)
attack, charge = step("Attack", "Boss/ArmSlam", "Attack|0.46"), step("Increase", "Boss/Charge")
blow, fail = step("PowHit", "Boss/Charged", "PowHit|0.34"), step("PowFail", "Boss/Stagger")
back, howl_back = step("MoveBack", "Upright/Run", "Move|-15", True), step("HowlBack", "Boss/Howl")
# Each row: from this state to that one, when the code asks for this status (None: always), and whether the clip must be over.
for source, target, status, waits in [
        (coming, howl, HOWL, False), (howl, run, RUN, True), (0, run, RUN, False), (run, wait, WAIT, False), (wait, 0, IDLE, False),
        (0, attack, ATTACK, False), (attack, charge, None, True), (charge, blow, CHARGED_BLOW, False), (charge, fail, FAIL, False),
        (blow, back, None, True), (fail, back, MOVE_BACK, True), (back, howl_back, HOWL_BACK, False),
        (howl_back, back, MOVE_BACK, True), (back, coming, MOVE, False)]:
    tests = [when(status)] if status else []
    troll.add_transition(source, target, ",".join(tests + [f"ExitTime<{source}>"] * waits), 0.2)
troll.write("Troll")

chief = boss("", "BeHit", "Dead")
chief.add_gait("Move", "Boss/March", 1.4)
chief.add_reaction("Attack", "Boss/Baton", "Attack|0.6", when(ATTACK, AttackType=ANY), fade=0.2)
chief.add_reaction("AppearJump", "Upright/DropIn", "AppearJump", when(APPEAR, AppearType=JUMPS_IN), back=0.2)
chief.write("Boss_Chief")
