/*
 * Checks rules that span the game's assemblies by reflection. For the ban on drawing types, it
 * collects the types named in members, signatures and method bodies, takes generic and array types
 * apart and keeps those that belong to drawing; a nested sample class proves that this search
 * finds what it should. The other tests build the remote configuration's contracts and overrides
 * from the discovered types, so a new class is covered without being listed here.
 */
using System.Reflection;
using System.Reflection.Emit;
using Engine.Graphics;
using Kernel.Animations;
using Kernel.Processes;
using Newtonsoft.Json.Serialization;
using SkiaSharp;
using Xunit;

namespace Game.Tests;

public class ArchitectureTests
{
    /// <summary>
    /// Inherited members are left out, so a base class's use is reported for the base class alone.
    /// </summary>
    const BindingFlags Declared =
        BindingFlags.DeclaredOnly
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Instance
        | BindingFlags.Static;

    /// <summary>
    /// Tells how many bytes follow each opcode. Two-byte opcodes have negative keys: 0xFE01 is
    /// stored as the short -511.
    /// </summary>
    static readonly Dictionary<short, OperandType> Operands = typeof(OpCodes)
        .GetFields()
        .Select(member => (OpCode)member.GetValue(null)!)
        .ToDictionary(code => code.Value, code => code.OperandType);

    [Fact]
    public void Models_records_and_data_processes_name_no_drawing_type()
    {
        Type[] bases = [typeof(IGraphModel), typeof(IGraphDataContext), typeof(DataProcess), typeof(ProfileRecord)];
        var models = GameTypes().Where(type => bases.Any(type.IsAssignableTo)).ToList();

        // Each base needs at least one other type that derives from it; otherwise the next
        // assertion could pass with nothing to examine.
        Assert.All(bases, kind => Assert.Contains(models, model => model != kind && model.IsAssignableTo(kind)));
        Assert.Empty(
            models.SelectMany(model => DrawingTypesIn(model).Select(used => $"{model.Name} uses {used.Name}"))
        );
    }

    [Fact]
    public void Drawing_types_are_found_in_fields_bodies_and_lambdas() =>
        Assert.Equal(
            [nameof(Picture), nameof(SKColor), nameof(Theme)],
            DrawingTypesIn(typeof(Offender)).Select(type => type.Name).Order()
        );

    /// <summary>A value without a JSON name is ignored, because these classes name their members one by one.</summary>
    [Fact]
    public void The_server_can_set_every_value_of_a_remote_configuration()
    {
        var configs = GameTypes()
            .Where(type => type.IsAssignableTo(typeof(HashObject)) && !type.IsAbstract)
            .Select(type => (JsonObjectContract)new DefaultContractResolver().ResolveContract(type))
            .ToList();

        Assert.NotEmpty(configs);
        // A property without a setter is not writable and passes, since there is nothing for the
        // server to set.
        Assert.Empty(
            configs.SelectMany(config =>
                config
                    .Properties.Where(member => member is { Ignored: true, Writable: true })
                    .Select(member => $"{config.UnderlyingType.Name}.{member.UnderlyingName}")
            )
        );
    }

    [Fact]
    public void Every_experience_override_can_be_read_from_the_configuration()
    {
        var overrides = GameTypes().Where(type => type.IsAssignableTo(typeof(IExperienceOverride)) && !type.IsAbstract);
        var names = overrides.Select(type => type.Name).ToList();
        // The class name doubles as the type tag, so an override that cannot be resolved by its
        // name makes the comparison below fail.
        var entries = names.Select(name => $$"""{"__type": "{{name}}", "Config": { } }""");
        var text = $$"""
            {"Presets": [{"Tag": "incent", "Preset": {"ID": "all", "Overrides": [{{string.Join(", ", entries)}}] } }] }
            """;

        var preset = Json.Deserialize<ExperienceSelectionConfig>(text)!.Get(AdvertTag.incent)!;

        Assert.NotEmpty(names);
        Assert.Equal(names, preset.Overrides.Select(part => part.GetType().Name));
        preset.Validate();
        using var services = new DependencyContainer("Project");
        services.Bind<SilentServer>();
        var server = services.Create<RemoteConfigRepository>(new EventDispatcher(services));
        // Each override must also cope with a newly created repository, returning false and not
        // throwing.
        Assert.All(preset.Overrides, part => Assert.False(part.ReloadRemoteConfig(preset.ID, server)));
    }

    /// <summary>
    /// Starts from the assemblies that the installer's assembly refers to directly. The one with
    /// DataProcess is added in case it is not among them, and Distinct keeps its types from
    /// appearing twice if it is.
    /// </summary>
    static IEnumerable<Type> GameTypes() =>
        typeof(GameInstaller)
            .Assembly.GetReferencedAssemblies()
            .Select(Assembly.Load)
            .Append(typeof(DataProcess).Assembly)
            .Distinct()
            .SelectMany(assembly => assembly.GetTypes());

    static IEnumerable<Type> DrawingTypesIn(Type model) =>
        TypesNamedBy(model).SelectMany(Unwrap).Where(IsDrawingType).Distinct();

    /// <summary>
    /// Everything in the two graphics assemblies counts. Scene objects and components are matched
    /// by type instead, so other types beside them stay allowed.
    /// </summary>
    static bool IsDrawingType(Type type) =>
        type.Assembly == typeof(Canvas).Assembly
        || type.Assembly == typeof(SKCanvas).Assembly
        || type == typeof(SceneObject)
        || type.IsAssignableTo(typeof(Component));

    /// <summary>
    /// Dictionary&lt;string, Picture[]&gt; gives string, Picture and the dictionary itself. The
    /// array type is dropped in favour of its element.
    /// </summary>
    static IEnumerable<Type> Unwrap(Type type) =>
        type.HasElementType
            ? Unwrap(type.GetElementType()!)
            : type.GenericTypeArguments.SelectMany(Unwrap).Append(type);

    /// <summary>Nested types include the ones that the compiler generates for lambdas and iterators.</summary>
    static IEnumerable<Type> TypesNamedBy(Type type) =>
        type.GetMembers(Declared)
            .SelectMany(member =>
                member switch
                {
                    Type nested => TypesNamedBy(nested),
                    MethodBase method => MembersUsedBy(method).Append(method).SelectMany(Signature),
                    _ => Signature(member),
                }
            );

    /// <summary>
    /// Properties and events give nothing here, because their accessors are listed as methods of
    /// their own. The declaring type is included so that a call to a static member reveals the
    /// class it belongs to.
    /// </summary>
    static IEnumerable<Type> Signature(MemberInfo member) =>
        member switch
        {
            Type type => [type],
            FieldInfo field => [field.DeclaringType!, field.FieldType],
            MethodInfo method =>
            [
                method.DeclaringType!,
                method.ReturnType,
                .. method.GetGenericArguments(),
                .. method.GetParameters().Select(p => p.ParameterType),
            ],
            ConstructorInfo constructor =>
            [
                constructor.DeclaringType!,
                .. constructor.GetParameters().Select(p => p.ParameterType),
            ],
            _ => [],
        };

    /// <summary>Reads the types, fields and methods that a method's IL refers to.</summary>
    static IEnumerable<MemberInfo> MembersUsedBy(MethodBase method)
    {
        // Abstract methods have no body and are read as empty.
        var il = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        // Tokens in generic code may refer to type parameters, which can only be resolved with
        // these arguments. A constructor is never generic itself, and asking it for generic
        // arguments would throw.
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < il.Length; )
        {
            // The byte 0xFE announces a two-byte opcode: FE 01 is looked up as one key, while 28
            // (call) is looked up alone.
            var isLong = il[at] == OpCodes.Prefix1.Value;
            var operand = Operands[isLong ? (short)(il[at] << 8 | il[at + 1]) : il[at]];
            // Moves to the operand, which both the token read and the switch size below expect.
            at += isLong ? 2 : 1;
            if (
                operand
                is OperandType.InlineField
                    or OperandType.InlineMethod
                    or OperandType.InlineType
                    or OperandType.InlineTok
            )
                yield return method.Module.ResolveMember(BitConverter.ToInt32(il, at), typeArguments, methodArguments)!;
            // Sizes must be exact, or the next round would take the middle of an operand for an
            // opcode. A switch stores a count and then one 4-byte target for each case, so 3 cases
            // take 4 + 12 = 16 bytes. The default covers tokens, 32-bit numbers and long branches.
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(il, at),
                _ => 4,
            };
        }
    }

    sealed class Offender
    {
        /// <summary>
        /// Picture appears only as a type argument, so Unwrap has to find it.
        /// </summary>
        public readonly List<Picture> Pictures = [];

        /// <summary>
        /// Theme appears only in the method's body; the signature names just bool.
        /// </summary>
        public static bool IsDark() => Theme.Dark.IsDark;

        /// <summary>
        /// The lambda's body lies in a nested class, which TypesNamedBy reaches by recursion.
        /// </summary>
        public static Func<object> Later() => () => new SKColor(1);
    }
}
