using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using ProtoBuf;

namespace Vorna;

/// <summary>How JSON is read and written, be it in a field of a message, in a reply of the web services or in a file.</summary>
public static class JsonText
{
    const string WebModels = "VornaSwagger";

    /// <summary>Fields count like properties, numbers may come as texts, and the case of names does not matter.</summary>
    public static JsonSerializerOptions Options { get; } = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepData } }
    };

    /// <summary>The same for files of our own, in which a name that nothing reads is a fault.</summary>
    public static JsonSerializerOptions Strict { get; } = new(Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>What others have written. One that names a member twice is refused here, and not only when somebody looks into it.</summary>
    public static JsonNode? Parse(string text) => JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false });

    /// <summary>Nothing when the text is missing or describes something else.</summary>
    public static T? Read<T>(string? text) where T : class
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Leaves out what messages and web models compute from their own fields.</summary>
    static void KeepData(JsonTypeInfo type)
    {
        var isMessage = type.Type.IsDefined(typeof(ProtoContractAttribute));
        if (type.Kind != JsonTypeInfoKind.Object || (!isMessage && type.Type.Namespace != WebModels))
            return;
        for (var i = type.Properties.Count - 1; i >= 0; i--)
        {
            var member = type.Properties[i];
            var isData = isMessage
                ? member.AttributeProvider?.IsDefined(typeof(ProtoMemberAttribute), false) == true
                : member.AttributeProvider is FieldInfo;
            if (!isData)
            {
                type.Properties.RemoveAt(i);
                continue;
            }
            if (member.Set == null)
                member.ObjectCreationHandling = JsonObjectCreationHandling.Populate;
            if (type.Type.GetMethod($"ShouldSerialize{member.Name}") is { } isPresent)
                member.ShouldSerialize = (message, _) => (bool)isPresent.Invoke(message, null)!;
        }
    }
}
