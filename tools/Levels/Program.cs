using Levels;

return args switch
{
    ["show", var file] => Show.Run(file, Console.Out),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine("levels show FILE   what a level is made of, and what is wrong with it");
    return 2;
}
