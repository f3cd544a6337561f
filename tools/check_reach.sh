#!/usr/bin/env bash
# check_reach.sh FOLDER: every pop-up and scene of content/ comes up in some journey. Each journey has written into the
# folder which templates it has met. One on which others are built needs no journey of its own.
set -euo pipefail
cd "$(dirname "$0")/.."

opened_by_nothing='Example|[0-9]+/\w+Look|1124/FreeSpins|(Prefab/popups/)?(About|BugReport|CofdScore|DailyBonus_Stamped|Feedback|InformationPopup|LeagueScore|LoungeRoomRulesPopup|MgSelection_Popup|PrivateMessagePopup|SelectFreeSpinsPopup|TaskCompleted|TournamentScore)'

names() { sed 's/&amp;/\&/' | tr '[:upper:]' '[:lower:]' | sort -u; }
popups() { xargs grep -hoP "^$1<popup [^>]*?\bname=\"\K[^\"]+"; }
screens=$(
  find content -path '*/templates/*.xml' | popups ''
  grep -rl '^<templates' content | popups '  '
  find content -path '*/scenes/*.xml' -printf 'scenes/%f\n' | sed 's/\.xml$//'
)
bases=$(grep -rhoP '\bextends="\K[^"]+' content --include='*.xml')

# Only taps and the stand-in server prove that there is a way. These journeys open something by a call of their own, or
# speak for the server, be it through a function of their fixture.
without_proof=$(find journeys -name '*Test.cpp' -exec perl -0777 -ne '
  my @calls = qw(OpenGameActionByType AddAndShowPopup showChildPopup OpenPopupFromPackage Execute MystBoxParent::Open
                 LoadObjFromBundleAndOpenAsPopup loadAndOpen\w+ OpenPopupWithUpdatedData OpenInviteFriendsPopup
                 casino->Push server.Push casino->On(?:Login|Design|Document|Manager));
  for (split /^(?=TEST|  \w[^\n;]*\) (?:const )?\{)/m) {
    my ($suite, $journey, $function, $body) = /^(?:TEST\w*\((\w+), (\w+)\)|[^\n]*?(\w+)\()(.*)/s or next;
    next unless $body =~ /\b(?:@{[join "|", @calls]})\(/;
    $function ? push(@calls, $function) : print "$suite.$journey\n";
  }' {} \;)
met=$(find "$1" -type f | grep -vE "[/_]($(paste -sd'|' <<<"$without_proof"))(_[^/]*)?$" | xargs -d '\n' cat)

missing=$(comm -23 <(grep -vxiE "$opened_by_nothing" <<<"$screens" | names) <((echo "$met" && echo "$bases") | names))
[ -z "$missing" ] || { echo "No journey reaches"; echo "$missing"; exit 1; }
