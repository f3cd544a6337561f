"""The tune of the quest's map and of the endless challenges."""
from synth import SOUNDS
from tunes import Tune

SOUNDS['Quests/quest_theme'] = (Tune('quests', 'major', 64, 116, 'marimba').music, -22)
