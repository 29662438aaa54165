using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Core.Data;

/// <summary>Rules for every collection, so that no record has to remember them.</summary>
sealed class Contracts : DefaultContractResolver
{
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (IsCollection(property.PropertyType))
            property.TypeNameHandling ??= TypeNameHandling.None;

        // A list that starts with default values takes those of the text instead, not both.
        if (property.Writable && IsList(property.PropertyType!))
            property.ObjectCreationHandling ??= ObjectCreationHandling.Replace;

        // A null in place of a collection is an empty collection, so its converter has to see it; it is never written.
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

    /// <summary>
    /// Whether a list is an array or a set is the program's own affair: documents name only the classes of what is in it.
    /// </summary>
    static bool IsCollection(Type? type) => type != typeof(string) && typeof(IEnumerable).IsAssignableFrom(type);

    static bool IsList(Type type) => IsCollection(type) && !type.GetInterfaces().Append(type).Any(IsMap);

    static bool IsMap(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IDictionary<,>);
}

/// <summary>A converter that makes an empty collection out of a null.</summary>
interface ICollectionConverter;
