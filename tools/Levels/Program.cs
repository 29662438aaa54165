using Levels;

return args switch
{
    ["show", var file] => Show.Run(file, Console.Out),
    ["make", "--candidates", var count, .. var places] => Workshop.Make(places, int.Parse(count)),
    ["make", .. var places] => Workshop.Make(places),
    ["sample", var file, var layout, .. var ingredients] => Workshop.Sample(file, layout, ingredients),
    ["mosaic", var file, var grid] => Workshop.MakeMosaic(file, grid),
    ["prove", .. var files] => Workshop.Prove(files),
    ["rate", "--games", var count, .. var files] => Workshop.Rate(files, int.Parse(count)),
    ["rate", .. var files] => Workshop.Rate(files),
    ["chart", var ratings] => Chart.Run(ratings, "ratings.png"),
    ["mechanics"] => MechanicsTable.Run(),
    ["modes"] => ModeLevels.Run(),
    ["pictures"] => GalleryPictures.Run(),
    ["tidy"] => Tidying.Run(),
    ["pack"] => Packing.Run(),
    ["tutorials"] => TutorialPlacing.Run(),
    ["sheet", .. var files] => Workshop.DrawSheet(files),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine(
        """
        levels make [--candidates N] [7 20-29]   generates new levels for these positions of the curve
        levels sample FILE LAYOUT [INGREDIENTS]   generates one level outside the curve
        levels mosaic FILE GRID   generates a picture box level from a text file of colors (0-9, a-j)
        levels prove [FILES]    replays their proofs in the game, also mirrored, and replaces those that fail
        levels rate [--games N] [FILES]   how often three players win: thoughtless, hasty, careful
        levels chart RATINGS    draws a saved output of rate into ratings.png
        levels mechanics        lists each mechanic's first level and its number of levels
        levels modes            generates the missing daily and steps levels and prints their entries
        levels pictures         generates the missing pictures of the gallery
        levels tidy             rewrites the levels as the editor would save them
        levels pack             writes the list of levels that the game plays
        levels tutorials        puts each tutorial and spoiler on the first level that has its mechanic
        levels sheet [FILES]    draws them side by side into levels.png
        levels show FILE        prints a level's contents and problems
        """
    );
    return 2;
}
