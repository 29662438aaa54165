using System.Reflection;
using System.Reflection.Emit;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;

/// <summary>
/// Measures the cold start of 1,500 services that each depend on the previous three. Target: 150 ms.
/// </summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 5, warmupCount: 0, iterationCount: 1, invocationCount: 1)]
public class ContainerBench
{
    const int Count = 1500;

    Type[] _services = [];

    /// <summary>Emits one class per service, because the first use of a class dominates start-up time.</summary>
    [GlobalSetup]
    public void Setup()
    {
        var assembly = new PersistedAssemblyBuilder(new("Services"), typeof(object).Assembly);
        var module = assembly.DefineDynamicModule("Services");
        var inject = typeof(InjectAttribute).GetConstructor([])!;
        byte[] noArguments = [1, 0, 0, 0];
        _services = new Type[Count];
        for (var i = 0; i < Count; i++)
        {
            var service = module.DefineType($"Service{i}", TypeAttributes.Public | TypeAttributes.Class);
            for (var wanted = i - 1; wanted >= Math.Max(0, i - 3); wanted--)
                service
                    .DefineField($"_wanted{wanted}", _services[wanted], FieldAttributes.Private)
                    .SetCustomAttribute(inject, noArguments);
            var method = service.DefineMethod("Ready", MethodAttributes.Private, typeof(void), []);
            method.SetCustomAttribute(inject, noArguments);
            method.GetILGenerator().Emit(OpCodes.Ret);
            _services[i] = service.CreateType();
        }

        // The game's runtime settings allow no code to be generated, but it can be saved and loaded.
        using var file = new MemoryStream();
        assembly.Save(file);
        _services = Assembly.Load(file.ToArray()).GetTypes();
    }

    [Benchmark]
    public void MakeAll()
    {
        var container = new DependencyContainer("Project");
        foreach (var service in _services)
            container.Bind(service).Eager();
        container.Start();
    }
}
