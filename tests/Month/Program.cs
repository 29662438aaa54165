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
            "Options: seed=1 seeds=1 jobs=3 days=30 visits=3 levels=5 level=1 wait=0 away=0 zone=0 rescues=0 hurries buys kills jumps monkey servers pictures=FOLDER damage=0 sweep=0 skip=0 only=KIND published=FOLDER rounds=300"
        );
        Console.Error.WriteLine("With \"window\" alone, it plays the first levels in a real window.");
        return 2;
    }
    property.SetValue(habits, Convert.ChangeType(value, property.PropertyType));
}
if (habits.FindFault() is { } fault)
{
    Console.Error.WriteLine(fault);
    return 2;
}

if (habits.Published != null)
    return Killings.Run(habits.Published, habits.Rounds, habits.Jobs, habits.Seed);
if (habits.Damage > 0 || habits.Sweep > 0)
{
    var complaints = (
        habits.Sweep > 0
            ? Trials.SweepAll(habits.Seed, habits.Sweep, habits.Skip, habits.Only, Console.WriteLine)
            : Trials.Run(habits.Damage, habits.Seed, habits.Only, Console.WriteLine)
    ).Complaints;
    Console.WriteLine($"{complaints.Count} complaints");
    return complaints.Count == 0 ? 0 : 1;
}
if (habits.Seeds > 1)
    return Survey.Summarize(Survey.Play(habits, args), mustMeetAll: !habits.HasFaults) == 0 ? 0 : 1;

var diary = Stay.Play(habits, line => Console.WriteLine($"Seed {habits.Seed}. {line}"));
if (habits.Diary == null)
    return Survey.Summarize([(habits, diary)], mustMeetAll: false) == 0 ? 0 : 1;
Survey.Write(diary, habits.Diary);
return 0;
