#!/usr/bin/env python3
"""Fills in the rows of content/tables that follow from others or from a formula.

Change a formula below, or a species in c_pettable.json, run this program and look at the diff.
With --check it writes nothing and fails when the tables are not up to date.
"""
import json
import sys
from collections import Counter
from pathlib import Path
from typing import NamedTuple

TABLES = Path(__file__).resolve().parents[2] / "content" / "tables"
HIGHEST_LEVEL = 80
GOLD = 2
STORY = 1  # kind of stage
LAST_CHAPTER = 12  # of Hell, where bosses come back
COMMON, BOSS = 1, 3  # kinds of monsters
STATS = "strength", "agile", "intelligence", "defence", "constitution"
RANK_A = 1285  # thousandths of what the species has

# ---- Formulas -------------------------------------------------------------------------------------

# Experience from one level to the next is this curve times the factor of the column.
EXPERIENCE = {
    "m_nsummonerneedexp": ("nSummonerAccExp", 1.5),
    "m_nnormalneedexp": ("nNormalAccExp", 1.0),
    "m_nrareneedexp": ("nRareAccExp", 1.15),
    "m_nsoleneedexp": ("nSoleAccExp", 1.35),
    "m_nheroneedexp": ("nHeroAccExp", 1.6),
    "m_nlegendneedexp": ("nLegendAccExp", 1.9),
    "m_nmythologyneedexp": ("nMythologyAccExp", 2.3),
}


def experience(level, factor):
    # Each of the first levels takes more battles than the one before: two at first, six from level 6 on.
    battles = min(1.5 + 0.8 * level, 6)
    return round(factor * battles * (24 + 8 * level) / 10) * 10


def summoner_limits(level):
    return {
        "m_btcharisma": 14 + level * 11 // 20,
        "m_btbatchlimit": min(6, 4 + level // 20),
        "m_nactiop": 60 + level,
        "m_nhungerp": 100 + 2 * level,
    }


def enhancement(level):
    last = level == 20
    # Stats are whole numbers: of a first sword, whose best is 3, each of the first steps adds one, then every second.
    first = min(level, 3)
    later = level - first
    price = 200 * (level + 1) ** 2 if level < 3 else 1800 + round(12 * (later + 1) ** 3, -2)
    return {
        "m_fstatesinc": round(1 + 0.335 * first + 0.167 * later, 3),
        "m_fallstatesinc": round(1 + 0.168 * first + 0.018 * later, 3),
        "m_bitemtype": GOLD,
        "m_breinforcemoney": 0 if last else price,
        "m_brstone": 0 if last else 1 + level // 2,
        "m_badvancerstone": 0 if last else max(0, (level - 6) // 2),
    }


def skill_point_price(number):
    return 500 + 150 * (number - 1) + 4 * (number - 1) ** 2


# What working on a species costs, by its grade 1 to 6. Every price in soul pieces can be paid with the
# species' own pieces or with twice as many common ones.
COMBINE = (10, 15, 25, 40, 60, 90)  # pieces that make a moonstone of the species
EVOLVE = (5, 8, 12, 20, 30, 50)
EVOLVE_MATERIAL = (20610002, 20610002, 20610003, 20610003, 20610004, 20610004)
EVOLVE_FAILS = (10, 20, 30, 40, 50, 60)  # percent
REBIRTH = (3, 5, 8, 12, 18, 30)
# Who rises by so many grades at once sells, at every level, for what the young one does and the altar's price.
LEAP = 3


def reinforce_price(grade):
    return 400 * grade**2


def retrain_price(grade):
    return 250 * grade**2


# The curve of difficulty, by difficulty. A team soon grows to the level of its path, so that sets the pace.
class Pace(NamedTuple):
    first: int  # level of the monsters on the first path
    step: float  # from path to path
    back: float  # lower than that a new chapter begins again
    bosses: int  # levels that the bosses stand above their paths: few, so that training there helps against them


PACES = {1: Pace(1, 2, -1, 0), 2: Pace(15, 3.6, 2.9, 1), 3: Pace(36, 6.4, 0.8, 2)}


# The bosses of Hard and Hell, by stage. Teams that do what the quests ask outgrow what is enough in Normal. Harm alone
# would only shut out whoever neglects the summoner's gear, life alone would make long fights: both share it.
class Boss(NamedTuple):
    life: int  # beyond that of its level, in thousands
    force: float  # of its strength and intelligence in Normal


BOSSES = {
    2101: Boss(6600, 3.7), 2102: Boss(13800, 3.15), 2103: Boss(15800, 1.7),
    2201: Boss(18500, 2.3), 2202: Boss(21700, 2.2), 2203: Boss(27500, 1.95),
    3101: Boss(53000, 3.05), 3102: Boss(58000, 2.65), 3103: Boss(59000, 1.32),
    3201: Boss(69000, 2.05), 3202: Boss(48500, 2.4), 3203: Boss(89000, 1.56),
    31201: Boss(112000, 1.95), 31202: Boss(180000, 0.9),
}
# There much hangs on critical hits, so that weaker teams may be lucky: percent of the hits, and what these do.
CRITICAL, CRITICAL_HARM = 30, 250
# Bosses of Normal shake off half of all stuns and sleep, or one trick would win the first evening.
RESISTANCE = 9  # percent, of the later ones


def level_of(difficulty, place):
    pace = PACES[difficulty]
    return round(pace.first + pace.step * place - pace.back * (place // 3))


# ---- Rows -----------------------------------------------------------------------------------------

FACES = "9999"  # begins the keys of species that only have a face; nobody can have them


def real_species(tables):
    return {key: row for key, row in tables["c_pettable"]["pettable"].items() if not key.startswith(FACES)}


def nameless(tables):
    """What is said of species whose pieces and moonstones cannot be named."""
    names = tables["c_ZTransStr1"]["TransStr1"]
    for key, row in real_species(tables).items():
        name = row.get("m_strpetname")
        if not name:
            yield f"Species {key} has no name: m_strpetname in c_pettable.json"
        elif not names.get(name, {}).get("strDescEng"):
            yield f"Species {key}, {name}, has no English name: strDescEng of its row in c_ZTransStr1.json"


def common_piece(grade):
    return 20110000 + grade


def own_piece(species):
    return 20200000 + species - 100000


def own_stone(species):
    return 20400000 + species - 100000


def levels(tables):
    sums = dict.fromkeys(EXPERIENCE, 0)
    rows = {}
    for level in range(1, HIGHEST_LEVEL + 2):  # the last one only marks the end
        row = rows[str(level)] = {"m_blevel": level}
        for need, (total, factor) in EXPERIENCE.items():
            row[need] = experience(level, factor)
            row[total] = sums[need]
            sums[need] += row[need]
    tables["c_exptable"]["exptable"] = rows

    for key, row in tables["c_globalconfigtable"]["costconfig"].items():
        row.update(summoner_limits(int(key)))
    for key, row in tables["c_blacksmith"]["blacksmithreinforce"].items():
        row.update(enhancement(int(key)))
    for key, row in tables["c_guildskill"]["buyskillpoint"].items():
        row["m_nneeddonepoint"] = skill_point_price(int(key))


def soul_items(tables, names):
    """Own soul pieces and moonstones of every species."""
    pieces = tables["c_materialtable"]["ghostpieceitem"]
    hatch = tables["c_hatchtable"]
    common = {key: row for key, row in pieces.items() if row["m_btitemtype"] == 201}
    sure = hatch["musthatchtable"]
    of_species = {key for key, row in sure.items() if int(key) == own_stone(row["m_npetidx"])}
    hatch["musthatchtable"] = {key: row for key, row in sure.items() if key not in of_species}
    stones = {key: row for key, row in hatch["hatchingstoneitem"].items() if key not in of_species}
    for key, species in real_species(tables).items():
        index, grade, name = int(key), species["m_bpetgrade"], species["m_strpetname"]
        piece, stone = own_piece(index), own_stone(index)
        common[str(piece)] = {
            "m_nidx": piece, "m_strname": name + " 영혼조각", "nSellType": 1, "nMoneyType": GOLD,
            "nSellMoney": 30 * grade, "m_ncontributepoint": 6 * grade, "m_btitemtype": 202, "m_btitemgrade": grade,
            "m_bthatchingcomplete": COMBINE[grade - 1], "m_npointitemidx": stone, "m_strIcon": key,
            "m_strexplain": "한 소환수의 영혼이 남긴 조각. 모으면 그 친구를 부를 수 있습니다.",
        }
        stones[str(stone)] = {
            "m_nidx": stone, "m_strname": name + " 달돌", "nSellType": 1, "nMoneyType": GOLD,
            "nSellMoney": 200 * grade**2, "m_ncontributepoint": 20 * grade, "m_btitemtype": 204,
            "m_btitemgrade": grade, "m_strIcon": key, "m_strexplain": "누가 깨어날지 이미 아는 달돌.",
        }
        hatch["musthatchtable"][str(stone)] = {"n_strpetname": name, "m_npetidx": index}
        english = names[name]["strDescEng"]
        names[name + " 영혼조각"] = {"strDescKr": name + " 영혼조각", "strDescEng": english + " Soul Piece"}
        names[name + " 달돌"] = {"strDescKr": name + " 달돌", "strDescEng": english + " Moonstone"}
    tables["c_materialtable"]["ghostpieceitem"] = common
    hatch["hatchingstoneitem"] = stones


def growth_costs(tables):
    altar, training = tables["c_altartable"], tables["c_trainingtable"]
    results = altar["petevolutiontable"]
    altar["petevolutiontable"], altar["petrebirthtable"] = {}, {}
    training["petperenchant"], training["petskillvalueenchant"] = {}, {}
    for key, species in real_species(tables).items():
        index, grade = int(key), species["m_bpetgrade"]
        own, common = own_piece(index), common_piece(grade)
        forms = [f"m_nevolutionsuccessidx{n}" for n in range(1, 11)]
        altar["petevolutiontable"][key] = {
            "m_nidx": index, "m_npointtoidx1_1": own, "m_npointcnt1_1": EVOLVE[grade - 1],
            "m_npointtoidx1_2": common, "m_npointcnt1_2": 2 * EVOLVE[grade - 1],
            "m_npointtoidx2_1": EVOLVE_MATERIAL[grade - 1], "m_npointcnt2_1": 2 * grade,
            "m_evolutionfaillper": 1000 * EVOLVE_FAILS[grade - 1],
            **{form: results.get(key, {}).get(form, 0) for form in forms},
        }
        altar["petrebirthtable"][key] = {
            "m_nidx": index, "m_npointtoidx1": own, "m_npointcnt1": REBIRTH[grade - 1],
            "m_npointtoidx2": common, "m_npointcnt2": 2 * REBIRTH[grade - 1],
        }
        for member, column, count, price in (
            ("petperenchant", "m_nidx", grade + 1, reinforce_price(grade)),
            ("petskillvalueenchant", "m_nindex", grade, retrain_price(grade)),
        ):
            training[member][key] = {
                column: index, "m_bitemtype1": 202, "m_npointtoidx1": own, "m_npointcnt1": count,
                "m_bitemtype2": 201, "m_npointtoidx2": common, "m_npointcnt2": 2 * count,
                "m_btitemtype": GOLD, "m_nneedmoney": price,
            }


def sales(tables):
    """Prices below which something would pay for itself, or not be worth giving away."""
    species, altar = real_species(tables), tables["c_altartable"]
    for key, evolution in altar["petevolutiontable"].items():
        young = species[key]
        price = altar["evolutionconfig"][str(young["m_bpetgrade"])]["m_nneedmoney"]
        for number in range(1, 11):
            form = species.get(str(evolution[f"m_nevolutionsuccessidx{number}"]))
            if form and form["m_bpetgrade"] >= young["m_bpetgrade"] + LEAP:
                form.update(nSellMoney=young["nSellMoney"] + price, fSellValue=young["fSellValue"])

    for member in "equip_items", "equippetitems":
        for row in tables["c_equip_items"][member].values():
            row["m_ncontributepoint"] = row["nSellMoney"]


def copies(tables):
    """What the pet book and the first run show of a species."""
    species = real_species(tables)
    book = tables["c_petbook"]["petbook"]
    columns = list(next(iter(book.values())))
    # The book shows a creature of rank A.
    grown = {f"m_n{stat}{kind}" for stat in STATS for kind in ("", "increase")}
    tables["c_petbook"]["petbook"] = {
        key: {name: row[name] * RANK_A // 1000 if name in grown else row[name] for name in columns}
        for key, row in species.items()
    }

    first = tables["c_tutorial"]
    first["PetPotenGrade"] = tables["c_globalconfigtable"]["PetPotenGrade"]
    for key, row in first["TutoPet"].items():
        row.update(strName=species[key]["m_strpetname"], nPetGrade=species[key]["m_bpetgrade"])
        for stat in STATS:
            base = species[key]["m_n" + stat]
            name = "n" + stat.capitalize()
            row[name] = base
            row[name + "Increase"] = species[key][f"m_n{stat}increase"]
            row[name + "Book"] = base * RANK_A // 1000 // 100 * 100


def curve(tables):
    """The levels of all monsters on the paths of the story, of the bosses at their ends and on their fields."""
    table = tables["c_stagetable"]
    places = dict.fromkeys(PACES, 0)
    for key, stage in table["stage"].items():
        difficulty = stage["m_btdifficulttype"]
        if stage["nStageType"] != STORY:
            continue
        pace, place = PACES[difficulty], places[difficulty]
        level = level_of(difficulty, place)
        places[difficulty] += 1
        # The first two bosses are met on the first evening, by beginners.
        is_first_evening = difficulty == 1 and level <= 3
        boss = 1 if is_first_evening else level + pace.bosses
        set_levels(table, stage["m_nchellengbattleidx"], boss)
        if int(key) in BOSSES:
            set_boss(table, stage, BOSSES[int(key)])
        for battle in stage["m_ncapturebattleidx"]:
            set_levels(table, battle, level)
        for number, battle in enumerate(table["capturefieldconfig"][stage["m_strcapturemap"]]["m_nbossstageidx"]):
            set_levels(table, battle, round(level * (1.1 + 0.22 * number)))


def set_boss(table, stage, boss):
    """Gives the boss of a stage a row of its own: that of Normal's, with more tens in its number."""
    monsters = table["monster"]
    run = stage["m_btdifficulttype"] - 1 + stage["m_nchapter"] // LAST_CHAPTER
    last = table["battledata"][str(stage["m_nchellengbattleidx"])]["m_nwaves"][-1]
    for role in filter(None, table["waves"][str(last)]["m_nturnidx"]):
        kinds = table["waverole"][str(role)]["m_nmonsterid"]
        for place, kind in enumerate(kinds):
            if monsters[str(kind)]["m_bmonstertype"] != BOSS:
                continue
            usual = monsters[str(monsters[str(kind)]["m_nmodelprefep"])]
            own = {**usual, "m_nidx": usual["m_nidx"] + 10 * run, "nBonusHpp": 1000 * boss.life}
            for column in ("m_nstrength", "m_nintelligence", "m_nstrengthincrease", "m_nintelligenceincrease"):
                own[column] = round(usual[column] * boss.force)
            own.update(m_nregist=1000 * RESISTANCE, m_ncriticalrate=1000 * CRITICAL,
                       m_ncriticaldamage=1000 * CRITICAL_HARM)
            kinds[place] = own["m_nidx"]
            monsters[str(own["m_nidx"])] = own


def set_levels(table, battle, level):
    """Captains and bosses are a level above their company."""
    for wave in table["battledata"][str(battle)]["m_nwaves"]:
        for role in filter(None, table["waves"][str(wave)]["m_nturnidx"]):
            row = table["waverole"][str(role)]
            kinds = [table["monster"][str(monster)]["m_bmonstertype"] for monster in row["m_nmonsterid"]]
            row["m_bmonsterlevel"] = [level + (kind > COMMON) for kind in kinds]


# ---- Files ----------------------------------------------------------------------------------------


class Named(dict):
    """An object as it was read, which knows the names that stood in it twice."""

    def __init__(self, members):
        super().__init__(members)
        self.twice = [name for name, count in Counter(name for name, _ in members).items() if count > 1]


def slips(path, text, table):
    """What would get lost if the table were written anew: a row or column of a name that stands there twice, and
    columns that only some rows of a kind have."""

    def fault(member, key, reason):
        place = text.find(written(key) + ":", text.find(written(member) + ":"))
        return f"content/tables/{path.name}:{text.count(chr(10), 0, place) + 1}: {member} {key}: {reason}"

    for member in table.twice:
        yield fault(member, member, "stands there twice")
    for member, rows in table.items():
        for key in rows.twice:
            yield fault(member, key, "this row stands there twice")
        rows = {key: row for key, row in rows.items() if isinstance(row, Named)}
        usual = Counter(frozenset(row) for row in rows.values()).most_common(1)
        for key, row in rows.items():
            for column in row.twice:
                yield fault(member, key, f"the column {column} stands there twice")
            for column in sorted(usual[0][0] - row.keys()):
                yield fault(member, key, f"the column {column} is missing")
            for column in sorted(row.keys() - usual[0][0]):
                yield fault(member, key, f"other rows have no column {column}")


def read(path, text):
    try:
        return json.loads(text, object_pairs_hook=Named)
    except json.JSONDecodeError as fault:
        sys.exit(f"content/tables/{path.name}:{fault.lineno}: {fault.msg}")


def written(value):
    return json.dumps(value, ensure_ascii=False)


def text_of(table):
    """One row a line, so that a change shows as the rows that it touches."""
    members = []
    for member, rows in table.items():
        lines = [f"    {written(key)}: {written(row)}" for key, row in rows.items()]
        members.append(f"  {written(member)}: " + ("{\n" + ",\n".join(lines) + "\n  }" if lines else "{}"))
    return "{\n" + ",\n".join(members) + "\n}\n"


def main():
    texts = {path: path.read_text(encoding="utf-8") for path in sorted(TABLES.glob("*.json"))}
    tables = {path.stem: read(path, text) for path, text in texts.items()}
    faults = [fault for path, text in texts.items() for fault in slips(path, text, tables[path.stem])]
    if faults := faults or list(nameless(tables)):
        return "\n".join(faults)
    levels(tables)
    soul_items(tables, tables["c_ZTransStr1"]["TransStr1"])
    growth_costs(tables)
    sales(tables)
    copies(tables)
    curve(tables)
    stale = [path for path, text in texts.items() if text_of(tables[path.stem]) != text]
    if "--check" in sys.argv:
        for path in stale:
            print(f"content/tables/{path.name} is not up to date: run tools/world/derive.py")
        return 1 if stale else 0
    for path in stale:
        path.write_text(text_of(tables[path.stem]), encoding="utf-8")
        print(f"content/tables/{path.name}")
    return 0


if __name__ == "__main__":
    sys.exit(main())
