using Engine.Graphics;

namespace Game.Events.LevelModes;

/// <summary>A plate for the level's HUD, with a picture on its edge and a changing value.</summary>
sealed class LevelCounterPlate : Element
{
    readonly Plate _plate;

    public LevelCounterPlate(Sprite icon, Tone tone, Label value)
    {
        FixedSize = new(400, 124);
        _plate = new(tone: tone) { Place = Place.Fill(40, 4, 0, 4) };
        value.Style = new(68, true);
        value.MaxLines = 1;
        value.Place = Place.Fill(90, 0, 40, 12);
        _plate.Add(value);
        Add([_plate, new Picture(icon) { Place = Place.At(0, 0.5f, 140, 140, 0, 8) }]);
    }

    public Tone Tone
    {
        set => _plate.Tone = value;
    }
}
