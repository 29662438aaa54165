using Month;

if (args is ["window"])
    return Walk.Run();

var habits = new Habits();
foreach (var argument in args)
{
    var (name, value) = argument.Split('=', 2) is [var key, var text] ? (key, text) : (argument, "true");
    if (
        typeof(Habits)
            .GetProperties()
            .FirstOrDefault(habit => habit.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
        is not { } property
    )
    {
        Console.Error.WriteLine("Plays the whole game by clicks, day after day, and reports what it met.");
        Console.Error.WriteLine(
            "Options: seed=1 days=30 visits=3 level=1 wait=0 zone=0 buys kills jumps monkey servers pictures=FOLDER damage=0"
        );
        Console.Error.WriteLine("With \"window\" alone, it plays the first levels in a real window.");
        return 2;
    }
    property.SetValue(habits, Convert.ChangeType(value, property.PropertyType));
}

var diary =
    habits.Damage > 0
        ? Trials.Run(habits.Damage, habits.Seed, Console.WriteLine)
        : Stay.Play(habits, Console.WriteLine);
if (habits.Damage == 0)
    Console.WriteLine($"\nMet: {string.Join(", ", diary.Met)}\n\nNot met: {string.Join(", ", diary.NotMet)}\n");
diary.Complaints.ForEach(Console.WriteLine);
Console.WriteLine($"{diary.Complaints.Count} complaints");
return diary.Complaints.Count == 0 ? 0 : 1;
