"""The story book's music: a tune for its opening, for each chapter and for its end."""
from synth import SOUNDS
from tunes import Tune

TUNES = {
    'intro': ('minor', 62, 92, 'celesta'),
    'chapter_1': ('minor', 64, 100, 'vibes'),
    'chapter_2': ('blues', 60, 104, 'keys'),
    'chapter_3': ('five tones', 65, 96, 'marimba'),
    'chapter_4': ('desert', 62, 108, 'bells'),
    'chapter_5': ('minor', 67, 126, 'brass'),
    'ending': ('major', 67, 138, 'brass'),
}
for name, manner in TUNES.items():
    SOUNDS[f'Story/{name}'] = (Tune(name, *manner).music, -16 if name == 'chapter_2' else -22)  # it plays at half volume
