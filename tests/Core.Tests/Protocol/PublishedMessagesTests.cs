using System.Reflection;
using System.Runtime.CompilerServices;
using ProtoBuf;
using Vorna.LocalServer;

namespace Vorna.Tests.Protocol;

/// <summary>Programs of older versions read and send by number, and so do the databases of players: what has been published keeps its numbers and kinds for ever.</summary>
public sealed class PublishedMessagesTests
{
    const string NewLines = "VORNA_PUBLISH";

    static readonly Type[] inDatabases = [typeof(GoodsKind), typeof(Reason)];

    [Fact]
    public void What_was_published_keeps_its_numbers()
    {
        var file = Path.Combine(Path.GetDirectoryName(Here())!, "published-messages.txt");
        var now = Lines().Order(StringComparer.Ordinal).ToList();
        if (Environment.GetEnvironmentVariable(NewLines) == "1")
        {
            var taken = File.ReadLines(file).Except(now).ToList();
            Assert.True(taken.Count == 0, Changed(taken));
            File.WriteAllLines(file, now);
        }
        var published = File.ReadAllLines(file);
        var changed = published.Except(now).ToList();
        Assert.True(changed.Count == 0, Changed(changed));
        var added = now.Except(published).ToList();
        Assert.True(added.Count == 0, $"""
            New messages aren't in the list of what is published yet. Run this test with {NewLines}=1 and commit the list:
            {string.Join('\n', added.Take(20))}
            """);
    }

    static string Changed(List<string> lines) => $"""
        Published messages have changed, and older programs would misread them. Put these back and give new members new numbers:
        {string.Join('\n', lines.Take(20))}
        """;

    static IEnumerable<string> Lines()
    {
        foreach (var type in typeof(Messages).Assembly.GetTypes().Union(inDatabases))
            if (type.IsEnum && (inDatabases.Contains(type) || type.GetFields().Any(static field => field.IsDefined(typeof(ProtoEnumAttribute))) || type.IsDefined(typeof(ProtoContractAttribute))))
                foreach (var name in Enum.GetNames(type))
                    yield return FormattableString.Invariant($"{type.FullName} {name} = {Convert.ToInt64(Enum.Parse(type, name))}");
            else if (type.IsDefined(typeof(ProtoContractAttribute)))
                foreach (var member in type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    if (member.GetCustomAttribute<ProtoMemberAttribute>() is { } mark)
                        yield return $"{type.FullName} {mark.Tag} = {mark.Name ?? member.Name}, {KindOf(member)}{(mark.DataFormat == DataFormat.Default ? "" : $" {mark.DataFormat}")}";
    }

    static string KindOf(MemberInfo member) => NameOf(member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType);

    static string NameOf(Type type) => Nullable.GetUnderlyingType(type) is { } inner ? NameOf(inner)
        : type.IsGenericType ? $"{type.Name.Split('`')[0]} of {string.Join(" and ", type.GetGenericArguments().Select(NameOf))}"
        : type.Name;

    static string Here([CallerFilePath] string file = "") => file;
}
