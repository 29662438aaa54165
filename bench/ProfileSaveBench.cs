using BenchmarkDotNet.Attributes;
using Engine.Graphics;
using Newtonsoft.Json;

namespace Bench;

/// <summary>Measures the main-thread cost of a save, and the time until the file is written.</summary>
[MemoryDiagnoser]
public class ProfileSaveBench
{
    static readonly Type[] Modules =
    [
        typeof(A),
        typeof(B),
        typeof(C),
        typeof(D),
        typeof(E),
        typeof(F),
        typeof(G),
        typeof(H),
    ];

    readonly Disk _disk = new();
    Host _host = null!;
    ProfileManager _manager = null!;
    Module[] _modules = [];
    int _count;

    [Params(10, 45, 225)]
    public int KB { get; set; }

    [GlobalSetup]
    public void Start()
    {
        _host = new Host(new FixedClock(), new DeviceSettings(), _disk, container =>
        {
            ProfileServices.Install(container);
        });
        var loading = _host.Services.Get<ISetupManager>().Setup([SetupID.Profile]);
        while (!loading.IsCompleted)
            _host.Loop.Step();
        _manager = _host.Services.Get<ProfileManager>();
        _modules = Array.ConvertAll(Modules, module => (Module)Activator.CreateInstance(module)!);
        foreach (var module in _modules)
        {
            module.Fill(KB * 1024 / Modules.Length);
            _manager.Profile.Add(module);
        }
    }

    [GlobalCleanup]
    public void Stop()
    {
        _host.Dispose();
        Directory.Delete(_disk.DataFolder, recursive: true);
    }

    [Benchmark(Description = "frame, one record changed")]
    public void OneChange()
    {
        _disk.SkipsWrites = true;
        _modules[0].Things[0].Count = ++_count;
        _host.Loop.Step();
    }

    [Benchmark(Description = "frame, all records changed")]
    public void AllChanged()
    {
        _disk.SkipsWrites = true;
        foreach (var module in _modules)
            module.Things[0].Count = ++_count;
        _host.Loop.Step();
    }

    [Benchmark(Description = "until in place")]
    public bool ToDisk()
    {
        _disk.SkipsWrites = false;
        _modules[0].Things[0].Count = ++_count;
        return _manager.Save();
    }

    /// <summary>A platform that can skip background work, to measure the main thread alone.</summary>
    sealed class Disk : IPlatform
    {
        public bool SkipsWrites { get; set; }
        public string Name => "Linux";
        public string DeviceModel => "";
        public string DeviceName => "";
        public string Language => "en";
        public float RefreshRate => 60;
        public string DataFolder { get; } = Directory.CreateTempSubdirectory("loopline-bench-").FullName;
        public string Clipboard { get; set; } = "";

        public void OpenUrl(string url) { }

        public void Quit() { }

        public Task<T> Background<T>(Func<T> work) => SkipsWrites ? Task.FromResult((T)(object)true) : Task.Run(work);
    }

    public abstract class Module : ProfileRecord
    {
        [JsonProperty("Things")]
        public List<Thing> Things { get; private set; } = [];

        public void Fill(int size)
        {
            for (var i = 0; i < size / 56; i++)
                Things.Add(new Thing { Count = i });
        }
    }

    public sealed class Thing : ProfileRecord
    {
        [JsonProperty("Id")]
        public string Id { get; private set; } = "8f14e45fceea167a5a36dedd4bea2543";

        [JsonProperty("Count")]
        public int Count
        {
            get;
            set => Set(ref field, value);
        }
    }

    [JsonPolymorph]
    public sealed class A : Module;

    [JsonPolymorph]
    public sealed class B : Module;

    [JsonPolymorph]
    public sealed class C : Module;

    [JsonPolymorph]
    public sealed class D : Module;

    [JsonPolymorph]
    public sealed class E : Module;

    [JsonPolymorph]
    public sealed class F : Module;

    [JsonPolymorph]
    public sealed class G : Module;

    [JsonPolymorph]
    public sealed class H : Module;
}
