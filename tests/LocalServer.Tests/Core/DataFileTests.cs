using System.Reflection;
using System.Text.Json;
using Microsoft.Extensions.DependencyInjection;

namespace Vorna.LocalServer.Tests;

public sealed class DataFileTests : ServerTests
{
    /// <summary>Many are read only when somebody first comes to what they are for, and a wrong name would be found by him.</summary>
    [Fact]
    public void Every_data_file_can_be_read() => host.Play((IServiceProvider all) =>
    {
        foreach (var service in ServiceTypes.In([typeof(ServerHost).Assembly]).Select(all.GetRequiredService))
            foreach (var field in service.GetType().GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
                if (field.FieldType is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(Lazy<>))
                    Assert.NotNull(type.GetProperty(nameof(Lazy<>.Value))!.GetValue(field.GetValue(service)));
    });

    [Theory]
    [InlineData("""{ "kind": "Coin" }""")]
    [InlineData("""{ "kind": "Coins", "cuont": 3 }""")]
    public void What_cannot_be_read_is_told_with_its_place(string line)
    {
        using var folder = new TestFolder();
        File.WriteAllText(Path.Combine(folder.Path, "gifts.json"), $"[\n{line}\n]");
        var fault = Assert.Throws<JsonException>(() => { DataFile.Read<Gift[]>(new ServerOptions { AssetsFolder = folder.Path }, "gifts.json"); });
        Assert.StartsWith("assets/gifts.json, line 2: ", fault.Message);
    }
}
