namespace Game.Testing;

/// <summary>The sample manifest parameters that switch on interstitials, the banner and the chest.</summary>
public static class SampleAdverts
{
    public static string Parameters => File.ReadAllText(Content.Find().PathOf("../docs/samples/adverts.json"));

    /// <summary>Creates a calendar without campaigns that serves these parameters.</summary>
    public static TestCalendar CreateCalendar() => new TestCalendar(new DateTime(2024, 1, 1)).SetParameters(Parameters);
}
