using System.Text.Json.Nodes;
using NetDataParse;

namespace Vorna.Tests.Skins;

public class ServerValueTests
{
    readonly List<string> heard = [];

    sealed class Model : BaseData
    {
        public readonly IntData whole = new();
        public readonly LongData large = new();
        public readonly FloatData part = new();
        public readonly DoubleData any = new();
        public readonly BoolData isOn = new(true);
        public readonly StringData text = new("?");

        public Model()
        {
            RegisterNumber("whole", whole);
            RegisterNumber("large", large);
            RegisterNumber("part", part);
            RegisterNumber("any", any);
            RegisterNumber("isOn", isOn);
            RegisterNumber("text", text);
        }

        public override string ToString() => FormattableString.Invariant($"{whole.Value} {large.Value} {part.Value} {any.Value} {isOn.Value} {text.Value}");
    }

    /// <summary>What a value can't be sets it back; what isn't mentioned stays.</summary>
    [Theory]
    [InlineData("""{"whole": 5, "large": 5, "part": 5, "any": 5}""", "5 0 0 5 True ?")]
    [InlineData("""{"whole": 5000000000, "large": 5000000000, "part": 5000000000, "any": 5000000000}""", "0 5000000000 0 5000000000 True ?")]
    [InlineData("""{"whole": 1.5, "large": 1.5, "part": 1.5, "any": 1.5}""", "0 0 1.5 1.5 True ?")]
    [InlineData("""{"whole": "5", "isOn": false, "text": "ok"}""", "0 0 0 0 False ok")]
    [InlineData("""{"isOn": 0, "text": null}""", "0 0 0 0 True ?")]
    [InlineData("{}", "0 0 0 0 True ?")]
    public void Each_value_takes_its_own_kind(string answer, string expected)
    {
        var model = new Model();
        model.ParseData(JsonNode.Parse(answer));
        Assert.Equal(expected, model.ToString());
    }

    [Fact]
    public void Listeners_hear_once_what_has_changed()
    {
        var model = new Model();
        model.whole.OnValueChanged = (before, now) => heard.Add($"{before} to {now}");
        model.OnBaseDataValueChanged = _ => heard.Add("model");

        Assert.True(model.ParseData(JsonNode.Parse("""{"whole": 5}""")));
        Assert.False(model.ParseData(JsonNode.Parse("""{"whole": 5, "other": 1}""")));
        Assert.True(model.ParseData(null));
        Assert.False(model.ParseData(null));
        Assert.Equal(["0 to 5", "model", "5 to 0", "model"], heard);
    }
}
