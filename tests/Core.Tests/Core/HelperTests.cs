using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

public class HelperTests
{
    public HelperTests() => TestApp.Start();

    [Fact]
    public void Signatures_are_those_that_the_servers_compute()
    {
        PlayerData.Inst.token = "tok";
        Assert.Equal("27A03622EA5C338AACEF1C53590C9C44", KestroHelper.GetSign(["1"], "1700000000"));
        Assert.Equal("3C83F783536B18C9D6B729403DA84001", KestroHelper.GetSign("1700000000000"));
        Assert.Equal(KestroHelper.MD5EncryptUTF("a")[8..24], KestroHelper.MD5Encrypt16("a"));
        Assert.Equal("E3B0C44298FC1C149AFBF4C8996FB92427AE41E4649B934CA495991B7852B855", KestroHelper.Sha256(""));
    }

    [Fact]
    public void Binary_digits_read_back_and_what_follows_them_is_ignored()
    {
        Assert.Equal("0100000100000000", KestroHelper.EncodingBinary("A"));
        Assert.Equal("3ü", KestroHelper.DecodingBinary("x" + KestroHelper.EncodingBinary("3ü") + "\n0101"));
        Assert.Equal("", KestroHelper.DecodingBinary("0101"));
    }

    [Theory]
    [InlineData(9_999, 1, "9999")]
    [InlineData(10_000, 1, "10.0K")]
    [InlineData(12_399, 2, "12.30K")]
    [InlineData(999_999, 1, "999.9K")]
    [InlineData(999_999, 0, "999K")]
    [InlineData(1_299_999, 1, "1.2M")]
    [InlineData(999_999_999, 1, "999.9M")]
    [InlineData(1_000_000_000, 1, "1.0B")]
    [InlineData(-50_000, 1, "-50000")]
    public void Amounts_are_cut_and_never_rounded_up(long money, int decimals, string expected) =>
        Assert.Equal(expected, KestroHelper.OptimizeMoney(money, decimals));

    [Fact]
    public void Other_amounts()
    {
        Assert.Equal("", KestroHelper.OptimizeMoney((long?)null));
        Assert.Equal("10.50K", KestroHelper.OptimizeMoneyKeepTwo(10_500));
        Assert.Equal("2.0M", KestroHelper.OptimizeMoneyKeepTwo(2_000_000));
        Assert.Equal("1.0M", KestroHelper.OptimizeMoneyKeepTwo(999_999));
        Assert.Equal("123", KestroHelper.OptimizeMoney("123"));
        Assert.Equal("1,234,567", KestroHelper.OptimizeMoney("1234567"));
    }

    [Fact]
    public void Names_and_lines_are_broken_by_their_width_and_never_inside_an_emoji()
    {
        Assert.Equal("abcdef...", KestroHelper.OptimizeName("abcdefg", 6));
        Assert.Equal("\u200Eabcdef", KestroHelper.OptimizeName("\u200Eabcdef", 6));
        Assert.Equal("中文字", KestroHelper.OptimizeName("中文字", 6));
        Assert.Equal("...", KestroHelper.OptimizeName("中", 1));
        Assert.Equal("a", KestroHelper.OptimizeName("a😀", 2, false));
        Assert.Equal(2, KestroHelper.GetStrLength("😀"));
        Assert.Equal(4, KestroHelper.GetStrLength("نعم "));
        Assert.Equal("abc\ndef\ng", KestroHelper.AutoNewLine("abcdefg", 3));
        Assert.Equal("a😀\nb\n", KestroHelper.AutoNewLine("a😀b", 2));
        Assert.Equal("ab cd \nef", KestroHelper.AutoNewLine("ab cd ef", 5));
        Assert.Equal("short text", KestroHelper.AutoNewLine("short text", 30));
    }

    [Fact]
    public void Links_are_found_once()
    {
        Assert.True(KestroHelper.IsURL("see https://example.org/a?b=c now"));
        Assert.False(KestroHelper.IsURL("see example"));
        Assert.Equal(["https://example.org/a?b=c", "HTTP://x.yz"], KestroHelper.GetURLFromContent("https://example.org/a?b=c https://example.org/a?b=c HTTP://x.yz"));
    }

    [Fact]
    public void Json_values_are_read_whatever_their_kind()
    {
        var json = JsonNode.Parse("""{"text":"42","float":2.9,"yes":true,"list":[1]}""")!;
        Assert.Equal(42, json["text"].ToInt32());
        Assert.Equal(2, json["float"].ToInt32());
        Assert.Equal(1, json["yes"].ToInt32());
        Assert.Equal(0, json["list"].ToInt32());
        Assert.Equal(0, json["missing"].ToInt32());
        Assert.Equal("42", json.TryGetValue("none", "text")?.ToString());
        Assert.Equal(new Vector3(1, 2.5f, -3), "(1, 2.5, -3)".ToVector3());
    }

    [Fact]
    public void Colours_take_short_and_long_forms()
    {
        Assert.Equal(new SKColor(0xFF, 0x88, 0), ColorUtils.ToColor("#F80"));
        Assert.Equal(new SKColor(0x12, 0x34, 0x56, 0x78), ColorUtils.ToColor("12345678"));
        Assert.Equal(SKColors.White, ColorUtils.ToColor("zzz"));
        Assert.Equal("#12345678", ColorUtils.ToHex(new SKColor(0x12, 0x34, 0x56, 0x78)));
    }

    [Fact]
    public void Lines_of_bingo_count_when_all_their_numbers_are_drawn()
    {
        var card = Enumerable.Range(1, 25).ToList();
        Assert.Equal(13, KestroHelper.CheckBingo(card, card).Count);
        Assert.Equal([0, 4, 12, 20, 24], Assert.Single(KestroHelper.CheckBingo(card, [1, 5, 13, 21, 25, 99])));
    }

    [Theory]
    [InlineData(1, 0, 90)]
    [InlineData(0, 1, 0)]
    [InlineData(0, -1, -180)]
    [InlineData(-1, 0, -90)]
    [InlineData(1, 1, 45)]
    [InlineData(-1, -1, 225)]
    public void Rockets_point_where_they_fly(float x, float y, float angle) => Assert.Equal(angle, KestroHelper.RocketAngle(Vector2.Zero, new Vector2(x, y)), 0.2f);

    [Fact]
    public void Rows_of_a_grid()
    {
        List<int> list = [1, 2, 3, 4, 5, 6, 7];
        Assert.Equal(3, KestroHelper.LineCount(list.Count, 3));
        Assert.Equal([7], KestroHelper.GetLineList(list, 2, 3)!);
        Assert.Null(KestroHelper.GetLineList(list, 3, 3));
    }

    [Fact]
    public void Binding_a_list_uses_the_children_again_and_keeps_the_first_ones()
    {
        var parent = new Node("list", Scene.Current.Root);
        var header = new Node("header", parent);
        var row = new Node("row", parent);

        parent.AddChildsMtp(row, ["a", "b", "c"], (child, name, i) => child.Name = name + i, indexOffset: 1);
        Assert.Equal(["header", "a0", "b1", "c2"], parent.Children.Select(child => child.Name));

        parent.AddChildsMtp(row, ["x"], (child, name, _) => child.Name = name, indexOffset: 1);
        Assert.Equal([true, true, false, false], parent.Children.Select(child => child.ActiveSelf));
        Assert.Same(header, parent[0]);
    }

    [Fact]
    public void A_child_moves_back_inside_its_parent()
    {
        var parent = new Node("parent", Scene.Current.Root) { SizeDelta = new Vector2(100, 100) };
        var child = new Node("child", parent) { SizeDelta = new Vector2(20, 20), AnchoredPosition = new Vector2(50, 0) };
        child.ClampToParent();
        Assert.Equal(new Vector2(40, 0), child.AnchoredPosition);
    }
}
