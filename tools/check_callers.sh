#!/usr/bin/env bash
# check_callers.sh: whatever function there is, some code, template or test names it. Those that stand ready for a caller
# are listed in src/spares/operations.txt.
set -euo pipefail
cd "$(dirname "$0")/.."

uncalled=$(find src desk journeys content \( -name '*.cpp' -o -name '*.h' -o -name '*.xml' \) -print0 | xargs -0 -n 100000 perl -0777 -e '
  my (%named, %made);
  for my $file (@ARGV) {
    open my $in, "<", $file or die "$file: $!";
    local $_ = <$in>;
    s{//[^\n]*}{}g unless $file =~ /xml$/;
    $named{$_}++ for /\w+/g;
    next if $file =~ m{^(journeys|content|src/spares)/|(Test|Benchmark)\.};
    # A declaration begins its line with a type. In a .cpp, a small name further inside is a variable.
    while (/^(\ {2}|\ {4})?(?!return|else|throw|new|delete|using|co_)(?:\[\[\w+\]\]\ )?[A-Za-z_][\w:<>,&* ]*[ &*](?:\w+::)*(\w+)
            \(([^;{]*)[;{]/mgx) {
      my ($inside, $name, $rest) = ($1, $2, $3);
      $made{$name}++ unless $rest =~ /\boverride\b/ || $inside && $name =~ /^[a-z]/ && $file =~ /cpp$/;
    }
  }
  # PLUG(Pets) and ANSWER(Pets) call some others, and libraries those_of_this_kind.
  print "$_\n" for grep { $named{$_} <= $made{$_} && !/^(Plug|Answer)[A-Z]|^[a-z]+_[a-z_]+$/ } keys %made;' | LC_ALL=C sort)
listed=$(sed '/^#/d' src/spares/operations.txt | LC_ALL=C sort)

dead=$(LC_ALL=C comm -23 <(echo "$uncalled") <(echo "$listed"))
alive=$(LC_ALL=C comm -13 <(echo "$uncalled") <(echo "$listed"))
[ -z "$dead" ] || { echo "Nothing calls"; echo "$dead"; }
[ -z "$alive" ] || { echo "These have a caller, or are gone: src/spares/operations.txt needn't list them"; echo "$alive"; }
[ -z "$dead$alive" ]
