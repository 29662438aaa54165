namespace Engine.Graphics;

partial class Canvas
{
    readonly List<Arrival> _arrivals = [];
    bool _isDrawingArrivals;

    internal bool HasArrivals => _arrivals.Count > 0;

    internal bool HasNewArrivals => _arrivals.Exists(static arrival => !arrival.IsDrawn);

    /// <summary>The number of the last frame that was drawn.</summary>
    internal long LastDrawnFrame { get; set; } = -2;

    /// <summary>
    /// Keeps an active element invisible until its pictures are baked, so that the game does not halt for them. Returns
    /// at once if the canvas is not being drawn.
    /// </summary>
    public async Task BakeAhead(Element element, CancellationToken ct = default)
    {
        var loop = Object.Scene!.Loop;
        var arrival = new Arrival(element);
        _arrivals.Add(arrival);
        try
        {
            await loop.Until(() => arrival.IsBaked || loop.Frame.Number > LastDrawnFrame + 1, ct);
        }
        finally
        {
            _arrivals.Remove(arrival);
        }
    }

    /// <summary>Draws only the elements that wait for their pictures, to find out which they need.</summary>
    internal void DrawArrivals(Painter painter)
    {
        Refresh();
        _isDrawingArrivals = true;
        foreach (var arrival in _arrivals)
        {
            // A game state that fails to load leaves its scene to the next one, which destroys it.
            if (!arrival.Element.IsDestroyed)
                DrawApart(arrival.Element, painter);
            arrival.IsDrawn = true;
        }
        foreach (var layer in _layers)
            if (layer.IsActive && IsArriving(layer))
                DrawApart(layer, painter);
        _isDrawingArrivals = false;
    }

    /// <summary>Lets the elements appear that <see cref="DrawArrivals"/> has drawn, since their pictures are baked.</summary>
    internal void FinishArrivals()
    {
        foreach (var arrival in _arrivals)
            arrival.IsBaked = arrival.IsDrawn;
    }

    /// <summary>Returns whether the element, or one that contains it, waits for its pictures.</summary>
    bool IsArriving(Element element)
    {
        for (var at = _arrivals.Count > 0 ? element.Object : null; at != null; at = at.Parent)
            if (_arrivals.Exists(arrival => arrival.Element.Object == at))
                return true;
        return false;
    }

    sealed class Arrival(Element element)
    {
        public Element Element => element;
        public bool IsDrawn { get; set; }
        public bool IsBaked { get; set; }
    }
}
