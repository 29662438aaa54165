using Levels;

return args switch
{
    ["show", var file] => Show.Run(file, Console.Out),
    ["make", .. var places] => Workshop.Make(places),
    ["prove", .. var files] => Workshop.Prove(files),
    ["rate", .. var files] => Workshop.Rate(files),
    ["pack"] => Packing.Run(),
    ["sheet", .. var files] => Workshop.DrawSheet(files),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine(
        """
        levels make [7 20-29]   makes the levels for these places of the curve anew, each time others
        levels prove [FILES]    lets the game replay their proofs, and looks for new ones where it must
        levels rate [FILES]     how often three players win: thoughtless, hasty, careful
        levels pack             writes the list of levels that the game plays
        levels sheet [FILES]    draws them side by side into levels.png
        levels show FILE        what a level is made of, and what is wrong with it
        """
    );
    return 2;
}
