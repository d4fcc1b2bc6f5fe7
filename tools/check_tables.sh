#!/bin/bash
# Finds columns of content/scheme that fill another field than the one in their title, and rows that lack a cell or have
# one too many. The code reads a column by its number, so if one is inserted, all behind it go wrong. It also finds keys
# and attributes that stand nowhere in quotes in the code: the game makes do without a setting that is misspelt.
cd "$(dirname "$0")/.." || exit
exec perl -0777 -n - src/scheme/*/*.cpp <<'PERL'
BEGIN {
    # language.csv has a column for each language.
    %missing = map { $_ => 1 } grep { !/language/ } glob 'content/scheme/*.csv';
    %named = map { $_ => 1 } split /\n/, `grep -rhoP '"\\K\\w+(?=")' src/scheme src/world`;
    sub expect_named {
        my ($file, $line, @keys) = @_;
        for my $key (grep { !$named{$_} } @keys) {
            print "$file:$line: no code reads \"$key\"\n";
            $misspelt = 1;
        }
    }
}
my $code = s{//.*}{}gr;
while ($code =~ /^const Columns<SScp(\w+)> \w+::columns = \{(.*?)\};\n/gms) {
    my ($table, $columns) = ("content/scheme/$1.csv", $2);
    delete $missing{$table};
    open my $text, '<', $table or next;
    my @lines = split /\r?\n/, <$text>;
    my @titles = split /,/, $lines[1];
    my $width = $lines[3] =~ tr/,// + 1;
    for my $line (grep { $lines[$_] ne '' } 4 .. $#lines) {
        my $cells = $lines[$line] =~ tr/,// + 1;
        next if $cells == $width;
        printf "%s:%d: %d cells instead of %d\n", $table, $line + 1, $cells, $width;
        $torn = 1;
    }

    # Each {4, &SScpRole::fHeight}, {{3, 8}, ...} or {From(1), ...}, up to the next one.
    while ($columns =~ /\{(?:\{(\d+), (\d+)\}|From\((\d+)\)|(\d+)),\s*(.*?)\}(?=,\s*\{[\dF{]|,?\s*$)/gs) {
        my ($first, $last, $field) = ($1 // $3 // $4, $2 // $4 // $#titles, $5);
        # A parser that fills several fields, or parts of one, names them itself.
        my $parsers = join '', map { $code =~ /^void $_\(.*?^\}/ms ? $& : () } $field =~ /\w+/g;
        for my $column ($first .. $last) {
            # A column without a parser may hold a text like "Hero:Anna". Numbers before a colon are no keys.
            for my $line ($field =~ /^&[\w:]+$/ ? () : 4 .. $#lines) {
                my $cell = (split /,/, $lines[$line])[$column] // '';
                expect_named($table, $line + 1, $cell =~ /([^][;:]*[a-z][^][;:]*):/gi);
            }
            my @words = ($titles[$column] // '') =~ /\w+/g;  # two for szAnims[Goal]
            next if @words && !grep { "$field $parsers" !~ /\b$_\b/ } @words;
            print "$table: the title of column $column is \"@words\", but it fills $field\n";
            $wrong = 1;
        }
    }
}
END {
    for my $table (glob 'content/scheme/{,ai/}*.xml') {
        open my $text, '<', $table;
        my $elements = <$text>;
        # Comments are matched as well, so that no attribute is found inside one.
        while ($elements =~ /<!--.*?-->|<\?.*?\?>|([^\s"']+)\s*=\s*("[^"]*"|'[^']*')/gs) {
            expect_named($table, 1 + substr($elements, 0, $-[0]) =~ tr/\n//, $1) if defined $1;
        }
    }
    print "Add new columns at the end. The second title line names the fields that they fill.\n" if $wrong;
    print "src/scheme has no list of columns for $_\n" for sort keys %missing;
    $? = 1 if $wrong || $torn || $misspelt || %missing;
}
PERL
