"""The tunes of the features."""
from math import log10

from synth import SOUNDS
from tunes import LOUDNESS, Tune

STORY, CITY, LOUNGE = 'Story/', 'packages/LOUNGE_COLLECTION_ROOMS/tune_of_', 'packages/HIGH_ROLLERS_LOUNGE'


def theme(name, band, scale, key, beats, leads, verse, bridge, volume=1):
    """The volume is that at which the game plays it."""
    tune = Tune(band, verse, bridge, scale, key, beats, leads).checked(name)
    SOUNDS[name] = (tune.music, LOUDNESS - 20 * log10(volume))


theme('wheel_bg', 'fiesta', 'major', 60, 132, 'bells vibes piano',
      '1:8.5.8.a 6:8.6.8.a 4:8.6.8.a 5:9.7.9.b', '4:a-8-6-8 5:9-7-5-7 6:8-6-3-6 5:7-9-b', 0.6)
theme('Quests/quest_theme', 'jungle', 'major', 65, 116, 'marimba flute vibes',
      '1:5-5.6.8 5:7---5 4:6-6.8.a 1:8---5', '6:a-8-6-8 3:7---5 4:8-6-4-6 5:5-7-9')
theme('Slots/Features/bonus_music', 'night', 'minor', 57, 115, 'marimba vibes clarinet',
      '1:1.3.5-3 1:5.3.8-5 4:6.4.8-6 V:7-5-2', '6:8.6.3-6 3:7.5.3-5 4:8.6.4-6 V:7-9-7')
theme('packages/STAMP_ALBUM_BASE/album_theme', 'deep', 'major', 65, 96, 'celesta flute vibes',
      '1:3-5-8-7 6:6---5-3 2:4-6-9-8 5:7---5', '4:8-6-8-a 3:7---5 2:6-4-6-9 5:7---9')
theme('packages/ENVELOPES/envelope_theme', 'meadow', 'major', 67, 126, 'bells whistle banjo',
      '1:5.5.8-5 4:6.6.8-6 5:7.7.9-7 1:8-5-3', '6:8.8.a-8 3:7.7.5-3 4:6.6.8-6 5:9-7-5')
theme('packages/WILD_GENIE/genie_theme', 'desert', 'desert', 62, 112, 'oud clarinet flute',
      '1:1.3.5-6 2:6-5-4 1:5.3.1-3 2:4-2', '4:8-6-8-9 1:8---5 7:7-9-7-4 2:6---4')
theme('packages/CLAW_REDEEM/claw_theme', 'fiesta', 'major', 60, 138, 'marimba clarinet bells',
      '1:1.3.5.3 1:5.8.5-3 4:4.6.8.6 5:5.7.9', '6:8.8.6-5 2:6.6.4-2 3:7.7.5-3 5:5.7.9-7')
theme('packages/PETS_STORE/market_tune', 'meadow', 'major', 60, 120, 'marimba whistle accordion',
      '1:5.3.1.3 4:4.6.8-6 1:5.3.5.8 5:7-5-2', '4:6-8-6-4 1:5-8-5-3 2:4-6-4-2 5:5.7.9-7')
theme('packages/DRAGON/dragon_tune', 'fair', 'major', 60, 126, 'celesta flute marimba',
      '1:5-8-5 6:6-8-6 4:8-6-4 5:5---7', '4:8---6 3:7---5 2:6-4-6 5:7---9')
theme('packages/MAZE/maze_theme', 'night', 'minor', 62, 109, 'marimba clarinet celesta',
      '1:1.3.5.3 6:1.3.6.3 4:4.6.8.6 V:7.5.2', '6:8-6-3-6 3:7-5-3-5 4:8-6-4-1 V:2-5-7')
theme('packages/SQUADS/SquadsTheme', 'march', 'major', 60, 120, 'brass whistle violins',
      '1:5--58-5 6:8--86-8 4:6--68-a 5:9---7', '4:8-6-8-a 1:8---5 2:6-4-6-9 5:7--79')
theme('packages/TOURNAMENT_ROYAL/survivor_theme', 'jungle', 'minor', 62, 143, 'brass flute voices',
      '1:1---5 6:8---6-5 3:5---3 V:5---7', '4:8-6-4-6 1:8-5-3-5 6:a-8-6-8 V:9---7', 0.8)
theme('packages/MINI_GAMES/mg_shanty', 'jig', 'minor', 62, 165, 'accordion whistle banjo',
      '1:1-11-3 7:2-24-2 1:5-54-3 V:5--7', '3:7--5-3 7:4--2-4 6:8--6-3 V:7--5')
theme('Lounge/theme', 'fiesta', 'major', 60, 107, 'keys vibes flute',
      '2:4--6-9-8 5:7---5 1:8--7-5-3 6:6---5', '4:8--a-8-6 3:7---5 2:6--8-6-4 5:5---7', 0.6)
theme('Lounge/rooms', 'fiesta', 'major', 65, 96, 'guitar vibes flute',
      '1:5--3-5-8 6:6---5-3 2:4--6-9-8 5:7---5', '4:8--6-8-a 3:7--5-3 2:6--4-6-9 5:7---9')
theme(CITY + 'india', 'desert', 'desert', 62, 100, 'koto flute oud',
      '1:1-2-3-5 2:6-5-4 7:4-3-2-x 1:1---5', '4:6-8-9-8 1:8-6-5-3 2:4-6-8-6 7:7---4')
theme(CITY + 'london', 'march', 'major', 60, 104, 'brass clarinet violins',
      '1:5-3-1-3 4:4-6-8 5:7-5-4-2 1:3---1', '6:8-6-3-6 2:6-4-2-4 3:7-5-3-5 5:5-7-9')
theme(CITY + 'hawaii', 'fiesta', 'major', 67, 92, 'guitar whistle vibes',
      '1:3--5-8-7 1:5---3 4:6--8-a-8 5:7---5', '4:a--8-6-8 1:8---5 2:9--8-6-4 5:5---2')
theme(CITY + 'new_york', 'swing', 'major', 58, 116, 'brass piano clarinet',
      '1:5.5.3-5 6:8---6 2:9.9.8-6 5:7---5', '3:7-5-7-a 6:8---6 2:6-8-9-b 5:9---7')
theme(CITY + 'paris', 'fair', 'minor', 62, 138, 'accordion clarinet piano',
      '1:5-3-1 4:4-6-8 7:7-4-2 3:5---3', '6:8-6-3 4:8-6-4 V:7-5-2 V:5---7')
theme(STORY + 'intro', 'deep', 'minor', 62, 92, 'celesta flute voices',
      '1:5---8-7 6:6---5-3 4:4---6-8 V:7---5', '6:8---a-8 3:7---5 4:6---8-6 V:5---2')
theme(STORY + 'chapter_1', 'night', 'minor', 62, 100, 'vibes clarinet celesta',
      '1:5.3.1-3 4:4.6.4-1 6:3.6.8-6 V:5-2-7', '3:7-5-7 7:4-7-9 6:8-6-3 V:5-7-5')
theme(STORY + 'chapter_2', 'swing', 'major', 60, 104, 'piano vibes clarinet',
      '1:3-5.6.5 4:6---4 1:5-3.5.8 5:7---5', '4:8-6.8.a 1:8---5 2:6-4.6.9 5:7---2', 0.5)
theme(STORY + 'chapter_3', 'east', 'major', 65, 96, 'koto flute bells',
      '1:5-6-8 6:6-5-3 4:6-8-9-8 5:5---2', '6:a-9-8 2:9-8-6 4:8-6-5 5:5---9')
theme(STORY + 'chapter_4', 'desert', 'desert', 62, 108, 'oud flute clarinet',
      '1:5-6-5-3 2:4---2 1:3-5-8-6 7:7---4', '4:8--9-8-6 1:8---5 2:6--8-6-4 7:4---2')
theme(STORY + 'chapter_5', 'march', 'minor', 67, 126, 'brass violins flute',
      '1:1--35--3 6:6--53 7:4--27--4 V:5---7', '6:8--86-8 7:9--97-9 3:a--97-5 V:7---9')
theme(STORY + 'ending', 'march', 'major', 67, 138, 'brass bells violins',
      '1:5-5-8 4:a-8-6 1:8-5-3-5 5:9---7', '6:8-a-8-6 3:7---5 4:6-8-6-4 5:5-7-9')
theme(LOUNGE + '_SCENE/HighRollersTheme', 'swing', 'major', 65, 97, 'piano vibes clarinet',
      '2:4-6.8-6 5:7---5 1:5-7.8-7 6:6---3', '4:8-a-8-6 3:7---5 2:9-8-6-4 5:5---2', 0.5)
theme(LOUNGE + '/CelebLeagueTheme', 'swing', 'major', 67, 143, 'brass piano vibes',
      '1:5.5.8-5 6:8.8.6-3 2:6.6.9-6 5:7---5', '4:a-8-6-8 1:8-5-3-5 2:9-6-4-6 5:7.7.9')
theme('packages/machines/1124/1124/battle', 'march', 'minor', 50, 96, 'brass voices violins',
      '1:1-1-1-5 7:4-4-2 6:3-3-3-8 V:7-5-2', '4:8---6-4 1:5---3 6:8---6-3 V:5-5-7')
theme('packages/machines/1157/1157/under_water', 'deep', 'minor', 57, 92, 'celesta voices vibes',
      '1:5---3 6:6---8-6 3:7---5 7:4---2', '4:8---6 6:8---a 3:7---5 V:7---5')
