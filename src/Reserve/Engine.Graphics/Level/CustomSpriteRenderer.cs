namespace Engine.Graphics;

/// <summary>Draws the mesh of a <see cref="CustomSpriteInfo"/> on a level object, optionally masked and swaying.</summary>
public sealed class CustomSpriteRenderer(Random random) : Component, IDrawn
{
    const float SwaySpeed = 3;

    readonly Vector4 _random =
        100 * new Vector4(random.NextSingle(), random.NextSingle(), random.NextSingle(), random.NextSingle());
    Vector2[] _positions = [];
    float _time;

    public CustomSpriteInfo? SpriteInfo
    {
        get;
        set => Change(ref field, value);
    }
    public SpriteMaterial? Material
    {
        get;
        set => Change(ref field, value);
    }
    public bool UseRandomOffset
    {
        get;
        set => Change(ref field, value);
    }
    public SpriteMaskInteraction MaskInteraction
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The shared mesh, or <c>null</c> while nothing is drawn.</summary>
    public SpriteMesh? Mesh { get; private set; }

    /// <summary>The variant of <see cref="Material"/> that is drawn with.</summary>
    public SpriteMaterial? MeshMaterial { get; private set; }

    public void Draw(Painter painter)
    {
        if (Mesh == null || MeshMaterial is not { } material || SpriteInfo?.Sprite is not { } sprite)
            return;
        Displace(Mesh, material);
        painter.At = painter.LevelSpaceOf(Object);
        painter.Mesh(sprite, _positions, Mesh.Uv, Mesh.Indices, material.Tint, material.MaskInteraction);
    }

    protected override void Added() => Acquire();

    protected override void Update(float dt) => _time += dt;

    protected override void Destroyed() => Release();

    void Displace(SpriteMesh mesh, SpriteMaterial material)
    {
        if (_positions.Length != mesh.Vertices.Length)
            _positions = new Vector2[mesh.Vertices.Length];
        var offset = material.UseRandomOffset ? _random : Vector4.Zero;
        var phase = new Vector2(_time * SwaySpeed) + offset.AsVector2();
        for (var i = 0; i < _positions.Length; i++)
        {
            var vertex = mesh.Vertices[i].AsVector2();
            var wave = Vector2.Sin(phase + new Vector2(vertex.Y + offset.Z, vertex.X + offset.W));
            _positions[i] = vertex + wave * mesh.BoundsMask[i].AsVector2() * material.Sway;
        }
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        Release();
        field = value;
        if (HasObject && !IsDestroyed)
            Acquire();
    }

    void Acquire()
    {
        if (SpriteInfo == null)
            return;
        if (Material == null)
        {
            Log.Error($"[CustomSpriteRenderer] '{Object.Name}' has no material");
            return;
        }
        Mesh = SpriteInfo.GetMesh(UseRandomOffset, MaskInteraction, Material, out var material);
        MeshMaterial = material;
    }

    void Release()
    {
        if (Mesh != null)
            SpriteInfo!.ReleaseMesh(Mesh, MeshMaterial, Material);
        Mesh = null;
        MeshMaterial = null;
    }
}
