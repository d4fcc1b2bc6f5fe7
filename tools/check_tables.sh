#!/bin/bash
# Finds columns of content/scheme that fill another field than the one in their title. The code reads a column by its
# number, so if one is inserted, all behind it go wrong.
cd "$(dirname "$0")/.." || exit
exec perl -0777 -n - src/scheme/*/*.cpp <<'PERL'
BEGIN {
    # language.csv has a column for each language.
    %missing = map { $_ => 1 } grep { !/language/ } glob 'content/scheme/*.csv';
}
my $code = s{//.*}{}gr;
while ($code =~ /^const Columns<SScp(\w+)> \w+::columns = \{(.*?)\};\n/gms) {
    my ($table, $columns) = ("content/scheme/$1.csv", $2);
    delete $missing{$table};
    open my $text, '<', $table or next;
    my @titles = split /,/, (split /\r?\n/, <$text>)[1];

    # Each {4, &SScpRole::fHeight}, {{3, 8}, ...} or {From(1), ...}, up to the next one.
    while ($columns =~ /\{(?:\{(\d+), (\d+)\}|From\((\d+)\)|(\d+)),\s*(.*?)\}(?=,\s*\{[\dF{]|,?\s*$)/gs) {
        my ($first, $last, $field) = ($1 // $3 // $4, $2 // $4 // $#titles, $5);
        # A parser that fills several fields, or parts of one, names them itself.
        my $parsers = join '', map { $code =~ /^void $_\(.*?^\}/ms ? $& : () } $field =~ /\w+/g;
        for my $column ($first .. $last) {
            my @words = ($titles[$column] // '') =~ /\w+/g;  # two for szAnims[Goal]
            next if @words && !grep { "$field $parsers" !~ /\b$_\b/ } @words;
            print "$table: the title of column $column is \"@words\", but it fills $field\n";
            $wrong = 1;
        }
    }
}
END {
    print "Add new columns at the end. The second title line names the fields that they fill.\n" if $wrong;
    print "src/scheme has no list of columns for $_\n" for sort keys %missing;
    $? = 1 if $wrong || %missing;
}
PERL
