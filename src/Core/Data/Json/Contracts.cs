using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Core.Data;

/// <summary>Applies the serialization rules that all collections share.</summary>
sealed class Contracts : DefaultContractResolver
{
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (IsCollection(property.PropertyType))
            property.TypeNameHandling ??= TypeNameHandling.None;

        // A list with default values is replaced by the document's values, not appended to.
        if (property.Writable && IsList(property.PropertyType!))
            property.ObjectCreationHandling ??= ObjectCreationHandling.Replace;

        // The converter must see a null to turn it into an empty collection. Null is never written.
        if (property.Converter is ICollectionConverter)
        {
            property.NullValueHandling ??= NullValueHandling.Include;
            var values = property.ValueProvider!;
            property.ShouldSerialize ??= owner => values.GetValue(owner) != null;
        }
        return property;
    }

    protected override JsonArrayContract CreateArrayContract(Type objectType)
    {
        var contract = base.CreateArrayContract(objectType);
        if (IsCollection(contract.CollectionItemType))
            contract.ItemTypeNameHandling = TypeNameHandling.None;
        return contract;
    }

    protected override JsonDictionaryContract CreateDictionaryContract(Type objectType)
    {
        var contract = base.CreateDictionaryContract(objectType);
        if (IsCollection(contract.DictionaryValueType))
            contract.ItemTypeNameHandling = TypeNameHandling.None;
        return contract;
    }

    /// <summary>Whether the type is a collection. Documents never name collection types, only element types.</summary>
    static bool IsCollection(Type? type) => type != typeof(string) && typeof(IEnumerable).IsAssignableFrom(type);

    static bool IsList(Type type) => IsCollection(type) && !type.GetInterfaces().Append(type).Any(IsMap);

    static bool IsMap(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IDictionary<,>);
}

/// <summary>A converter that reads null as an empty collection.</summary>
interface ICollectionConverter;
