namespace Kernel.Pipes;

/// <param name="Subdivisions">The number of points per line; at least 2 are used.</param>
/// <param name="StartColor">The color of each new line.</param>
public sealed record SplineLineRendererSettings(Color StartColor, int Subdivisions = 64);

/// <summary>Draws each spline of the <see cref="SplineContainer"/> on its object as a line.</summary>
public sealed class SplineRenderer : Component
{
    /// <summary>Puts the lines behind items at the depth of the track.</summary>
    const float Depth = 0.01f;

    readonly List<Line> _lines = [];
    SplineContainer? _container;
    float _width;

    public SplineLineRendererSettings Settings { get; set; } = new(Color.White);

    /// <summary>Starts drawing. Only the first call has an effect.</summary>
    public void Initialize(float width)
    {
        if (_container != null)
            return;
        _container = Object.Get<SplineContainer>()
            ?? throw new InvalidOperationException($"'{Object.Name}' has no SplineContainer");
        _container.Changed += Invalidate;
        _width = width;
        UpdateSplineLines();
    }

    public void SetColor(Color color)
    {
        foreach (var line in _lines)
            line.Renderer.Color = color;
    }

    /// <summary>Colors one line. An index without a line is ignored.</summary>
    public void SetColor(int index, Color color)
    {
        if (index >= 0 && index < _lines.Count)
            _lines[index].Renderer.Color = color;
    }

    /// <summary>Matches the lines to the container's splines now instead of in the next frame.</summary>
    public void UpdateSplineLines()
    {
        if (_container == null)
            return;
        var splines = _container.Splines;
        while (_lines.Count > splines.Count)
        {
            _lines[^1].Renderer.Object.Destroy();
            _lines.RemoveAt(_lines.Count - 1);
        }
        while (_lines.Count < splines.Count)
            _lines.Add(CreateLine());

        var points = Math.Max(2, Settings.Subdivisions);
        for (var i = 0; i < splines.Count; i++)
        {
            if (_lines[i].Drawn != splines[i] || _lines[i].Renderer.Points.Length != points)
                Redraw(_lines[i], splines[i], points);
        }
    }

    protected override void Update(float dt) => UpdateSplineLines();

    Line CreateLine()
    {
        var child = Object.AddChild($"SplineRenderer {_lines.Count}");
        child.Position = new(0, 0, Depth);
        return new(child.Add(new LineRenderer { Width = _width, Color = Settings.StartColor }));
    }

    void Invalidate(Spline spline)
    {
        foreach (var line in _lines)
        {
            if (line.Drawn == spline)
                line.Drawn = null;
        }
    }

    static void Redraw(Line line, Spline spline, int count)
    {
        var points = new Vector2[count];
        for (var i = 0; i < count; i++)
            points[i] = spline.EvaluatePosition(i / (count - 1f)).AsVector2();
        line.Drawn = spline;
        line.Renderer.Points = points;
        line.Renderer.Object.IsActiveSelf = spline.Count > 0;
    }

    sealed class Line(LineRenderer renderer)
    {
        public LineRenderer Renderer => renderer;

        /// <summary>The spline that the points show, or <c>null</c> if they are out of date.</summary>
        public Spline? Drawn { get; set; }
    }
}
