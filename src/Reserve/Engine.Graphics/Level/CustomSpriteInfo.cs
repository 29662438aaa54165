namespace Engine.Graphics;

/// <summary>The triangles of a <see cref="CustomSpriteInfo"/>, shared by all renderers that show it.</summary>
public sealed class SpriteMesh(string name)
{
    public string Name => name;
    public Vector3[] Vertices { get; internal set; } = [];

    /// <summary>
    /// Places in the sprite, from (0, 0) at its top left to (1, 1). They are mapped onto the atlas when drawn, because
    /// the sprite moves whenever it is baked again.
    /// </summary>
    public Vector2[] Uv { get; internal set; } = [];
    public Vector4[] BoundsMask { get; internal set; } = [];

    /// <summary>Further values per vertex, each an array of 2D, 3D or 4D vectors.</summary>
    public IReadOnlyList<Array> Channels { get; internal set; } = [];
    public ushort[] Indices { get; internal set; } = [];
}

/// <summary>A sprite with a tessellated mesh. It hands out the mesh and material variants, and counts their users.</summary>
public sealed class CustomSpriteInfo(string name = "")
{
    public const int DynamicBatchingMaxVertices = 300;
    public const int DynamicBatchingMaxVertexAttr = 900;

    readonly Dictionary<SpriteMaterial, MaterialInstances> _materialsInstanced = [];
    Vector3[] _vertices = [];
    Vector4[] _boundsMask = [];
    TexCoords[] _additionalUv = [];
    int[] _indices = [];
    Vector2 _min;
    Vector2 _extent;
    SpriteMesh? _mesh;
    int _references;

    /// <summary>One extra channel. Exactly one of the arrays has a value for each vertex.</summary>
    public sealed record TexCoords(Vector2[]? Uv2 = null, Vector3[]? Uv3 = null, Vector4[]? Uv4 = null)
    {
        internal Array?[] Arrays => [Uv2, Uv3, Uv4];
    }

    public Sprite? Sprite { get; private set; }
    public int SourceTextureWidth { get; private set; }

    public bool IsValid =>
        Sprite is { Size: { X: > 0, Y: > 0 } }
        && _vertices.Length is >= 3 and <= ushort.MaxValue
        && _indices.Length >= 3
        && _indices.Length % 3 == 0
        && _indices.All(index => index >= 0 && index < _vertices.Length)
        && _boundsMask.Length == _vertices.Length
        && SourceTextureWidth >= 1
        && (_min, _extent) != (Vector2.Zero, Vector2.Zero)
        && _additionalUv.All(uv => uv.Arrays.Sum(array => array?.Length ?? 0) == _vertices.Length);

    public static bool IsSupportDynamicBatching(int vertices, bool usingRandomOffsetVertexAttribute) =>
        vertices <= DynamicBatchingMaxVertices
        && vertices * (usingRandomOffsetVertexAttribute ? 4 : 3) <= DynamicBatchingMaxVertexAttr;

    /// <summary>Returns whether the mesh is small enough to share material variants with other infos.</summary>
    public bool IsSupportDynamicBatching(bool usingRandomOffsetVertexAttribute) =>
        IsValid && IsSupportDynamicBatching(_vertices.Length, usingRandomOffsetVertexAttribute);

    /// <summary>Stores the mesh data. If it is valid, a mesh that is in use is updated.</summary>
    /// <param name="vertices">In level units, with y up. The sprite is stretched over their bounds.</param>
    public void Set(
        Sprite? sprite,
        int sourceTextureWidth,
        Vector3[]? vertices,
        Vector4[]? boundsMask,
        TexCoords[]? uv,
        int[]? indices
    )
    {
        Sprite = sprite;
        SourceTextureWidth = sourceTextureWidth;
        _vertices = vertices ?? [];
        _boundsMask = boundsMask ?? [];
        _additionalUv = uv ?? [];
        _indices = indices ?? [];
        var flat = _vertices.Select(vertex => vertex.AsVector2()).DefaultIfEmpty().ToList();
        _min = flat.Aggregate(Vector2.Min);
        _extent = flat.Aggregate(Vector2.Max) - _min;
        if (_mesh != null && IsValid)
            Fill(_mesh);
    }

    public void GetInfo(out Sprite? sprite, out int verticesCount, out int trianglesCount)
    {
        sprite = Sprite;
        verticesCount = _vertices.Length;
        trianglesCount = _indices.Length / 3;
    }

    /// <summary>Takes a reference to the mesh and a material. Returns <c>null</c> and takes none if the data is invalid.</summary>
    public SpriteMesh? GetMesh(
        bool useRandomOffset,
        SpriteMaskInteraction maskInteraction,
        SpriteMaterial? sourceMaterial,
        out SpriteMaterial? material
    )
    {
        material = null;
        if (_mesh == null)
        {
            if (!IsValid)
            {
                Log.Error("[CustomSpriteInfo] - invalid mesh data");
                return null;
            }
            _mesh = new($"{name}_mesh");
            Fill(_mesh);
        }
        material = GetMaterial(useRandomOffset, maskInteraction, sourceMaterial);
        _references++;
        return _mesh;
    }

    /// <summary>Releases what <see cref="GetMesh"/> handed out. The last release drops the mesh.</summary>
    public void ReleaseMesh(SpriteMesh mesh, SpriteMaterial? material, SpriteMaterial? sourceMaterial)
    {
        ReleaseMaterial(material, sourceMaterial);
        if (mesh != _mesh)
            return;
        _references--;
        if (_references == 0)
            _mesh = null;
    }

    /// <summary>Takes a reference to a variant. Without a mask or an offset, the source itself is returned.</summary>
    public SpriteMaterial? GetMaterial(
        bool useRandomOffset,
        SpriteMaskInteraction maskInteraction,
        SpriteMaterial? sourceMaterial
    )
    {
        if (sourceMaterial == null || (!useRandomOffset && maskInteraction == SpriteMaskInteraction.None))
            return sourceMaterial;
        if (IsSupportDynamicBatching(true))
            return sourceMaterial.Batched.Get(useRandomOffset, maskInteraction);
        if (!_materialsInstanced.TryGetValue(sourceMaterial, out var variants))
        {
            variants = new(sourceMaterial);
            _materialsInstanced.Add(sourceMaterial, variants);
        }
        return variants.Get(useRandomOffset, maskInteraction);
    }

    public void ReleaseMaterial(SpriteMaterial? material, SpriteMaterial? sourceMaterial)
    {
        if (material == null || sourceMaterial == null)
            return;
        // Both tables are tried, because Set may have changed the mesh's size since the variant was handed out.
        sourceMaterial.Batched.Release(material);
        if (!_materialsInstanced.TryGetValue(sourceMaterial, out var variants))
            return;
        variants.Release(material);
        if (variants.Count == 0)
            _materialsInstanced.Remove(sourceMaterial);
    }

    void Fill(SpriteMesh mesh)
    {
        mesh.Vertices = _vertices;
        mesh.Uv = Array.ConvertAll(_vertices, vertex => new Vector2(
            Fraction(vertex.X - _min.X, _extent.X),
            1 - Fraction(vertex.Y - _min.Y, _extent.Y)
        ));
        mesh.BoundsMask = _boundsMask;
        mesh.Channels =
        [
            .. _additionalUv
                .Select(uv => Array.Find(uv.Arrays, array => array?.Length == _vertices.Length))
                .OfType<Array>(),
        ];
        mesh.Indices = Array.ConvertAll(_indices, index => (ushort)index);

        static float Fraction(float part, float whole) => whole == 0 ? 0 : part / whole;
    }
}
