using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Precompile;

/// <summary>
/// A list of generic methods in the format of the ahead-of-time compiler: a module whose code loads the token of one
/// method after the other. What the compiler no longer finds, it skips.
/// </summary>
sealed class Profile
{
    const string List = "Methods",
        Index = "AssemblyDictionary",
        CoreLibrary = "System.Private.CoreLib";

    readonly SortedDictionary<string, MethodReference> _methods = new(StringComparer.Ordinal);
    readonly Dictionary<string, ModuleDefinition?> _game = [];
    readonly ModuleDefinition _module = ModuleDefinition.CreateModule("Precompiled", ModuleKind.Dll);
    readonly TypeReference _anyClass;
    readonly string _path;
    readonly string _gameFolder;

    /// <param name="gameFolder">The folder of the game's assemblies.</param>
    public Profile(string path, string gameFolder)
    {
        (_path, _gameFolder) = (path, gameFolder);
        // All classes share the code that is compiled for this one. The compiler expects it in an assembly of its own.
        var scope = new AssemblyNameReference("System.Private.Canon", new());
        _module.AssemblyReferences.Add(scope);
        _anyClass = new("System", "__Canon", _module, scope);
        if (!File.Exists(path))
            return;
        using var old = ModuleDefinition.ReadModule(path);
        foreach (var line in old.GetType("<Module>").Methods.Single(method => method.Name == List).Body.Instructions)
            if (line.Operand is MethodReference method)
                _methods[method.FullName] = _module.ImportReference(method);
    }

    public int Count => _methods.Count;

    public void Add(Recording recording)
    {
        foreach (var method in recording.Compiled)
            if (Resolve(recording, method) is { } found)
                _methods[found.FullName] = found;
    }

    public void Save()
    {
        var main = _module.GetType("<Module>");
        var list = Write(main, List, _methods.Values);
        // An index lists the parts of such a file by the assemblies that they are about. This one is always read.
        var index = Write(main, Index, []).Body.GetILProcessor();
        index.Emit(OpCodes.Ldstr, CoreLibrary + ";");
        index.Emit(OpCodes.Ldtoken, list);
        index.Emit(OpCodes.Pop);
        _module.Write(_path);
    }

    MethodDefinition Write(TypeDefinition type, string name, IEnumerable<MethodReference> methods)
    {
        var list = new MethodDefinition(
            name,
            MethodAttributes.Public | MethodAttributes.Static,
            _module.TypeSystem.Void
        );
        type.Methods.Add(list);
        var code = list.Body.GetILProcessor();
        foreach (var method in methods)
        {
            code.Emit(OpCodes.Ldtoken, method);
            code.Emit(OpCodes.Pop);
        }
        return list;
    }

    /// <summary>Returns <c>null</c> if the method is not generic or not the game's.</summary>
    MethodReference? Resolve(Recording recording, Recording.MethodName name)
    {
        if (
            recording.Find(name.Type) is not { IsArray: false } type
            || Open(recording.ModuleOf(type))?.LookupToken(name.Token) is not MethodDefinition definition
            || Resolve(recording, name.Type) is not { } owner
        )
            return null;
        var method = _module.ImportReference(definition);
        ForgetNames(method.GenericParameters);
        ForgetNames(method.DeclaringType.GenericParameters);
        if (owner is GenericInstanceType)
            method = Of(owner, method);
        if (name.Arguments.Length == 0)
            return owner is GenericInstanceType ? method : null;
        var generic = new GenericInstanceMethod(method);
        return TryAdd(recording, name.Arguments, generic.GenericArguments) ? generic : null;
    }

    /// <summary>The file does not keep them, so that a method would have another name once it was read back.</summary>
    static void ForgetNames(IEnumerable<GenericParameter> parameters)
    {
        foreach (var parameter in parameters)
            parameter.Name = "";
    }

    static MethodReference Of(TypeReference owner, MethodReference method)
    {
        var copy = new MethodReference(method.Name, method.ReturnType, owner)
        {
            HasThis = method.HasThis,
            CallingConvention = method.CallingConvention,
        };
        foreach (var parameter in method.Parameters)
            copy.Parameters.Add(new(parameter.ParameterType));
        foreach (var parameter in method.GenericParameters)
            copy.GenericParameters.Add(new(parameter.Name, copy));
        return copy;
    }

    TypeReference? Resolve(Recording recording, ulong id)
    {
        if (recording.Find(id) is not { } name)
            return null;
        if (name.IsArray)
            return Resolve(recording, name.Arguments[0]) is { } element ? new ArrayType(element) : null;
        if (Open(recording.ModuleOf(name))?.LookupToken(name.Token) is not TypeDefinition definition)
            return null;
        if (definition.FullName == _anyClass.FullName)
            return _anyClass;
        var type = _module.ImportReference(definition);
        if (name.Arguments.Length == 0)
            return type;
        var generic = new GenericInstanceType(type);
        return TryAdd(recording, name.Arguments, generic.GenericArguments) ? generic : null;
    }

    bool TryAdd(Recording recording, ulong[] ids, ICollection<TypeReference> arguments)
    {
        foreach (var id in ids)
        {
            if (Resolve(recording, id) is not { } argument)
                return false;
            arguments.Add(argument);
        }
        return true;
    }

    /// <summary>Returns <c>null</c> for an assembly that the game does not have.</summary>
    ModuleDefinition? Open(string? name)
    {
        if (name == null)
            return null;
        if (!_game.TryGetValue(name, out var module))
        {
            var path = Path.Combine(_gameFolder, name);
            _game[name] = module = File.Exists(path) ? ModuleDefinition.ReadModule(path) : null;
        }
        return module;
    }
}
