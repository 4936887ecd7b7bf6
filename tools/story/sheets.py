"""Makes the rows and texts for the story's quests."""
import collections
import csv
import io

from baking import SOURCES, source_files
from house import layout
from story import decorations, phrases, reader

DAY_PRIZES, PIECE_PRIZES = 200, 300  # first bonus ids; the number of the day is added
SCORE_A_STAR = 10
COLUMNS = {
    "Quest/ChapterBaseInfo": "ChapterID DayCount IsFirstChapter NextChapter Title PackName",
    "Quest/DayBaseInfo": "ChapterID DayIndex BonusId Title LastDay",
    "Quest/DayQuestInfo": "ChapterID DayIndex QuestID",
    "Quest/QuestBaseInfo": "QuestId RequireQuestID Title Icon StarCount Progress ChainId FinishScreenplay PackRequired CompletionDegree",
    "Quest/QuestOperationInfo": "OperationId MethodName PInts PFloats PBools PStrings",
    "Quest/PuzzlePieceInfo": "Chapter Day PieceIndex PieceCollectScore PieceReward",
    "Repair/RepairGroupInfo": "GroupId RepairIds DecStyle GroupName GroupIcon DecCost PostScreenplay CameraFocusPos UseByActivityId",
    "Screenplay/ReactionBaseInfo": "Condition Probability ScreenplayPrefix ScreenplayCount",
    "Comic/ComicBaseInfo": "ComicId Content Background",
    "Comic/ComicContentInfo": "Content Person Active Position Emotion EmotionBack EmotionColor EmotionSymbol TalkPopContent AnimationName "
                              "TexBackground EmotionExtraBackground",
    "Item/BonusItemInfo": "BonusId ItemId Quantity",
    "Text/EN/TextPlotInfo_EN": "TextId Translation",
    "Text/FA/TextPlotInfo_FA": "TextId Translation",
}

UNUSED = {  # columns that the story leaves empty
    "Quest/ChapterBaseInfo": "BonusQuest BonusQuestPhoto Description",
    "Quest/DayBaseInfo": "IconName QuestLuaFile Description",
    "Quest/QuestBaseInfo": "BtnTitle NewQuestDesc StartScreenplay MemoryPiece",
    "Quest/QuestOperationInfo": "Comments ConflictKey ReplaceCK BothRemoveCK DiscardNewCK NoConflictHandle",
}


def _cell(value):
    if isinstance(value, (list, tuple)):
        return ",".join(map(_cell, value))
    return str(value).lower() if isinstance(value, bool) else str(value)


class Sheets:
    def __init__(self):
        self.rows = collections.defaultdict(list)

    def add(self, sheet, *cells):
        assert len(cells) == len(COLUMNS[sheet].split()), sheet
        self.rows[sheet].append([_cell(cell) for cell in cells])

    def text(self, text_id, words):
        """Adds a text and returns its id."""
        for language, translation in words.items():
            self.add(f"Text/{language}/TextPlotInfo_{language}", text_id, translation)
        return text_id

    def bonus(self, bonus_id, items):
        """Adds a bonus and returns its id, or 0 if there are no items."""
        for item, quantity in items:
            self.add("Item/BonusItemInfo", bonus_id, item, quantity)
        return bonus_id if items else 0

    def files(self):
        for sheet, columns in COLUMNS.items():
            text, unused = io.StringIO(), UNUSED.get(sheet, "").split()
            rows = (row + [""] * len(unused) for row in self.rows[sheet])
            csv.writer(text, lineterminator="\n").writerows([columns.split() + unused, ["made from assets/Sources/story"], *rows])
            yield f"Config/{sheet}.csv", text.getvalue()


def _add_operations(sheets, name, changes):
    for change in changes:
        sheets.add("Quest/QuestOperationInfo", name, change.method, change.ints, change.floats, change.bools, change.texts)


def _add_quest(sheets, quest, pack):
    title = sheets.text(f"Quest_{quest.id}", {language: phrases.bind_short_words(words) for language, words in quest.title.items()})
    sheets.add("Quest/QuestBaseInfo", quest.id, [other.id for other in quest.after], title, quest.icon,
               quest.stars, -1 if quest.counts else 0, quest.chain.id if quest.chain else "", quest.screenplay, pack, quest.stars * SCORE_A_STAR)
    _add_operations(sheets, f"{quest.id}_OnQuestStart", quest.at_start)
    _add_operations(sheets, f"{quest.id}_OnQuestComplete", quest.at_finish)


def _check_stars(quests):
    """Checks that there are enough levels for the quests' stars. Each level gives one star, and only once."""
    left = len(source_files(SOURCES / "levels/main", "*.level"))
    for quest in quests:
        left -= quest.stars
        if left < 0:
            quest.line.fail("there are not enough levels for the stars of this quest, because each level gives one. Add a level in assets/Sources/levels/main")


def add_story(sheets):
    chapters, number, stars = reader.chapters(), 0, 0
    _check_stars(quest for chapter in chapters for day in chapter.days for quest in day.quests)
    for chapter, following in zip(chapters, [*(chapter.id for chapter in chapters[1:]), ""]):
        pack = layout.room(chapter.region).words.get("pack", "")
        sheets.add("Quest/ChapterBaseInfo", chapter.id, len(chapter.days), chapter is chapters[0], following,
                   sheets.text(f"Chapter_{chapter.id}", chapter.title), pack)
        for day in chapter.days:
            number, stars = number + 1, stars + sum(quest.stars for quest in day.quests)
            sheets.add("Quest/DayBaseInfo", chapter.id, day.index, sheets.bonus(DAY_PRIZES + number, day.prize),
                       sheets.text(f"Day_{number}", day.title), day is chapter.days[-1])
            if day.piece:
                if not any(quest.stars for quest in day.quests):
                    day.quests[0].line.fail("a day that gives a piece of the photograph needs a quest that costs a star")
                sheets.add("Quest/PuzzlePieceInfo", chapter.id, day.index, number, stars * SCORE_A_STAR, sheets.bonus(PIECE_PRIZES + number, day.piece))
            for quest in day.quests:
                sheets.add("Quest/DayQuestInfo", chapter.id, day.index, quest.id)
                _add_quest(sheets, quest, pack)
    for reaction in reader.reactions():
        sheets.add("Screenplay/ReactionBaseInfo", reaction.condition, reaction.percent if reaction.scenes else 0, reaction.prefix, len(reaction.scenes))
    for name, changes in reader.events().items():
        _add_operations(sheets, name, changes)
    decorations.add_groups(sheets)
