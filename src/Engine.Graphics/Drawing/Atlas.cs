using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A texture cache of pictures baked at the window's pixel scale.</summary>
sealed class Atlas : IDisposable
{
    const int Margin = 1;

    static int LastGeneration;

    readonly Dictionary<PictureKey, CachedPatch> _patches = [];
    readonly Dictionary<PictureKey, Recipe> _missing = [];
    readonly List<AtlasPage> _pages = [];

    /// <summary>Pages that were cleared during this frame. Its display list may still refer to them.</summary>
    readonly List<AtlasPage> _retired = [];
    GRRecordingContext? _gpu;
    KeyValuePair<PictureKey, Recipe>[] _later = [];
    Task<PictureBatch>? _ahead;

    /// <summary>Copies the last pictures that were baked ahead to their pages.</summary>
    Task _copying = Task.CompletedTask;
    int _screen;
    bool _isCollecting;

    /// <summary>The window's pixels per design unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Identifies the current contents; patches of another generation are invalid. Globally unique.</summary>
    public int Generation { get; private set; } = ++LastGeneration;

    public int PageCount => _pages.Count;

    /// <summary>The memory that the pages take when they are full.</summary>
    public long Bytes => 4L * Side * Side * _pages.Count;

    int Side => Scale > 1.5f ? 4096 : 2048;
    int MaxPictureSide => Side - 2 * Margin;

    /// <summary>Begins a frame. Clears the atlas if the scale or the graphics context has changed.</summary>
    public void Configure(float scale, GRRecordingContext? gpu)
    {
        if (scale != Scale || gpu != _gpu)
            Clear();
        Scale = scale;
        _gpu = gpu;
        FreeRetired();
    }

    /// <summary>Makes <see cref="Find"/> note the missing recipes instead of baking them one by one.</summary>
    public void BeginCollecting() => _isCollecting = true;

    /// <summary>Bakes the noted recipes on all cores. Returns whether there were any.</summary>
    public bool EndCollecting()
    {
        var missing = TakeMissing();
        if (missing.Length > 0)
            Add(new PictureBatch(missing, MaxPictureSide)).RunSynchronously();
        return missing.Length > 0;
    }

    /// <summary>
    /// Sets the noted recipes aside for <see cref="BeginAhead"/>. Returns whether there were any.
    /// </summary>
    public bool EndCollectingAhead()
    {
        _later = TakeMissing();
        return _later.Length > 0;
    }

    /// <summary>
    /// Bakes the recipes that were set aside while the game goes on, until <see cref="TryFinishAhead"/> adds them.
    /// Leaves out those that the current frame needed too.
    /// </summary>
    public void BeginAhead()
    {
        if (_later.Length > 0)
        {
            var (missing, maxSide) = (_later.Where(each => !_patches.ContainsKey(each.Key)).ToArray(), MaxPictureSide);
            _later = [];
            if (missing.Length > 0)
                _ahead = Task.Run(() => new PictureBatch(missing, maxSide));
        }
    }

    /// <summary>Adds the pictures that were baked ahead. Returns <c>false</c> if they are not ready yet.</summary>
    /// <param name="maxBytes">Pages that are out of use make room for them beyond this size.</param>
    public bool TryFinishAhead(long maxBytes)
    {
        if (_ahead is not { } ahead)
            return true;
        if (!ahead.IsCompleted || !_copying.IsCompleted)
            return false;
        _ahead = null;
        FreeUnused(maxBytes);
        _copying = Add(ahead.Result);
        // Writing to a new page takes long, and nothing shows the pictures before the next frame.
        if (_gpu == null)
            _copying.Start(TaskScheduler.Default);
        else
            _copying.RunSynchronously();
        return true;
    }

    /// <summary>Returns a recipe's patch, which has no page if the recipe was only noted.</summary>
    /// <param name="scale">Texels per unit of the recipe.</param>
    public Patch Find(in Recipe recipe, float scale)
    {
        var key = new PictureKey(recipe.Key, scale);
        if (_patches.TryGetValue(key, out var known))
        {
            known.LastScreen = _screen;
            known.LastGeneration = Generation;
            known.Copying.Wait();
            return known.Patch;
        }
        if (!_isCollecting)
        {
            using var picture = BakedPicture.Of(recipe, scale, MaxPictureSide);
            var patch = Place(picture);
            picture.CopyToPage();
            Add(key, patch, Task.CompletedTask);
            return patch;
        }
        _missing.TryAdd(key, recipe);
        return default;
    }

    /// <summary>Bakes a picture without caching it.</summary>
    public Patch Bake(Vector2 size, float bleed, float inset, float scale, Action<SKCanvas> draw)
    {
        using var picture = new BakedPicture(size, bleed, inset, scale, MaxPictureSide, draw);
        var patch = Place(picture);
        picture.CopyToPage();
        return patch;
    }

    /// <summary>
    /// Begins a new screen. Frees the pages that the last two screens used least until the budget is met, but keeps one.
    /// </summary>
    public void Trim(long maxBytes)
    {
        var used = _patches.Values.Where(each => each.LastScreen >= _screen - 1).ToLookup(each => each.Patch.Page);
        foreach (var page in _pages.OrderBy(page => used[page].Sum(each => each.Texels)).SkipLast(1).ToList())
            if (Bytes > maxBytes)
                Retire(page);
        _screen++;
        Generation = ++LastGeneration;
    }

    /// <summary>Has every picture looked up again when it is drawn, to find out which pages are in use.</summary>
    public void Renew() => Generation = ++LastGeneration;

    public void Clear()
    {
        _ahead?.ContinueWith(static ahead => ahead.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        _ahead = null;
        _later = [];
        _retired.AddRange(_pages);
        _pages.Clear();
        _patches.Clear();
        Generation = ++LastGeneration;
    }

    public void Dispose()
    {
        Clear();
        FreeRetired();
    }

    void Retire(AtlasPage page)
    {
        _pages.Remove(page);
        _retired.Add(page);
        foreach (var (key, _) in _patches.Where(each => each.Value.Patch.Page == page).ToList())
            _patches.Remove(key);
    }

    /// <summary>Frees pages, the oldest first, of which nothing was drawn since <see cref="Renew"/>.</summary>
    void FreeUnused(long maxBytes)
    {
        if (Bytes <= maxBytes)
            return;
        var used = _patches.Values.Where(each => each.LastGeneration == Generation).Select(each => each.Patch.Page);
        foreach (var page in _pages.Except(used).ToList())
            if (Bytes > maxBytes)
                Retire(page);
        Renew();
    }

    void FreeRetired()
    {
        if (_retired.Count > 0)
            _copying.Wait();
        foreach (var page in _retired)
            page.Dispose();
        _retired.Clear();
    }

    KeyValuePair<PictureKey, Recipe>[] TakeMissing()
    {
        _isCollecting = false;
        var missing = _missing.ToArray();
        _missing.Clear();
        return missing;
    }

    /// <summary>Reserves places for the pictures. Returns the task that copies them there, which is still to be started.</summary>
    Task Add(PictureBatch batch)
    {
        var isInMemory = _gpu == null;
        var copying = new Task(() => Copy(batch, isInMemory));
        foreach (var (key, picture) in batch.Pictures)
            Add(key, Place(picture), copying);
        return copying;
    }

    /// <param name="isInMemory">Whether the pages are in main memory, where several pictures can be copied at once.</param>
    static void Copy(PictureBatch batch, bool isInMemory)
    {
        using (batch)
        {
            if (isInMemory)
                Parallel.ForEach(batch.Pictures, static each => Finish(each.Picture));
            else
                foreach (var (_, picture) in batch.Pictures)
                    Finish(picture);
        }
    }

    static void Finish(BakedPicture picture)
    {
        picture.CopyToPage();
        picture.Dispose();
    }

    void Add(PictureKey key, Patch patch, Task copying) =>
        _patches[key] = new(patch, copying) { LastScreen = _screen, LastGeneration = Generation };

    /// <summary>Reserves a place for the picture, which is still to be copied there.</summary>
    Patch Place(BakedPicture picture)
    {
        var page = PageFor(picture.Width + 2 * Margin, picture.Height + 2 * Margin, out var at);
        return picture.PlaceOn(page, new(at.X + Margin, at.Y + Margin));
    }

    AtlasPage PageFor(int width, int height, out SKPointI at)
    {
        foreach (var page in _pages)
            if (page.TryPlace(width, height, out at))
                return page;
        _pages.Add(new AtlasPage(Side, _gpu));
        if (_pages[^1].TryPlace(width, height, out at))
            return _pages[^1];
        throw new InvalidOperationException($"A picture of {width} x {height} does not fit on an atlas page");
    }

    sealed class CachedPatch(Patch patch, Task copying)
    {
        public Patch Patch => patch;

        /// <summary>Completes when the picture is on its page.</summary>
        public Task Copying => copying;
        public float Texels => patch.Source.Width * patch.Source.Height;

        /// <summary>The last screen that looked for the patch.</summary>
        public int LastScreen { get; set; }

        /// <summary>The atlas's generation when the patch was last looked up.</summary>
        public int LastGeneration { get; set; }
    }
}
