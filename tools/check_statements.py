#!/usr/bin/env python3
"""Finds statements that do two things at once:

  if ((timeLeft -= seconds) <= 0)      changes a variable inside a condition
  room[count++] = hit                  changes a variable inside an index or an argument
  isFull ? Write(file) : Remove(file)  uses ?: as a statement, in place of an if

`if (std::exchange(isDone, true)) return;` is a known idiom, and allowed."""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).parent.parent
FOLDERS = ["app", "engine", "src", "tests/support"]
OLD = ROOT / "src/unused"  # keeps its old style until somebody needs the code again
TEXT = re.compile(r'"(?:\\.|[^"\\])*"|' + r"'(?:\\.|[^'\\])+'")
IDIOM = re.compile(r"\s*(?:\} else )?if \(!?std::exchange\([\w.>()*-]+, (?:true|false)\)\)")
STEP = r"(?:(?:\+\+|--)[\w.>-]+|[\w.>-]+(?:\+\+|--))"
CHANGES = re.compile(r"std::exchange\(|\+\+|--|\([\w.>\[\]*-]+ [-+*/%&|^]?= ")
STEP_IN_CALL = re.compile(rf"[\[(,] ?{STEP}(?:[\]),]| [-+*/%] )")
NO_STATEMENT = re.compile(r"(?<![=!<>])=(?!=)|\b(?:return|co_return|co_await|throw|case|using)\b|<<|[{}]")


def condition_in(code):
    """The text between the parentheses of an if or while, without a declaration such as `const Gun* gun = CurrentGun();`."""
    start = re.search(r"\b(?:if|while) (?:constexpr )?\(", code)
    if not start or IDIOM.match(code):
        return ""
    depth, end = 1, start.end()
    while end < len(code) and depth:
        depth += {"(": 1, ")": -1}.get(code[end], 0)
        end += 1
    return re.sub(r"^(?:const )?[\w:<>*&]+ [&*]?\w+ = [^;]*;?", "", code[start.end():end])


def is_choice(statement):
    """Whether a whole statement is `condition ? this : that;`."""
    statement = re.sub(r"^(?:else )?if \((?:[^()]|\((?:[^()]|\([^()]*\))*\))*\) ", "", statement)
    depth = 0
    for i, sign in enumerate(statement):
        depth += {"(": 1, "[": 1, "{": 1, ")": -1, "]": -1, "}": -1}.get(sign, 0)
        if depth == 0 and statement[i:i + 3] == " ? ":
            return statement.endswith(";") and not NO_STATEMENT.search(statement[:i])
    return False


def statements_of(lines):
    """Gives each statement with the number of its first line, joined into one line, without comments and texts."""
    statement, first = "", 0
    for number, line in enumerate(lines, 1):
        code = TEXT.sub('""', line).split("//")[0].strip()
        if not code or code.startswith("#"):
            continue
        first = first if statement else number
        statement = f"{statement} {code}".strip()
        if code.endswith((";", "{", "}", ":")) and not re.search(r"\? [^:]*:$|^: ", code):
            yield first, statement
            statement = ""


def faults_of(file):
    for number, statement in statements_of(file.read_text().splitlines()):
        if re.match(r"(?:static |inline )*constexpr|for \(|\} while", statement):
            continue
        if CHANGES.search(condition_in(statement)):
            yield number, "changes a variable inside a condition: do it on the line before"
        elif STEP_IN_CALL.search(statement.split("for (")[0]):
            yield number, "changes a variable inside an index or an argument: do it on a line of its own"
        elif is_choice(statement):
            yield number, "uses ?: as a statement: write an if"


sys.exit("\n".join(f"{file.relative_to(ROOT)}:{number}: {fault}" for folder in FOLDERS for file in sorted((ROOT / folder).rglob("*"))
                   if file.suffix in (".cpp", ".h") and OLD not in file.parents for number, fault in faults_of(file)) or None)
