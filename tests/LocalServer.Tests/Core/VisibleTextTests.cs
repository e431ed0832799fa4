namespace Vorna.LocalServer.Tests;

public sealed class VisibleTextTests
{
    [Theory]
    [InlineData(" Ana ", "Ana")]
    [InlineData("Ana\u202Eanna\u202C\u200B", "Anaanna")]
    [InlineData("\u3164\u2800\u200F", "")]
    [InlineData("A\nB\u2028C\t", "ABC")]
    [InlineData("نور ♥", "نور ♥")]
    [InlineData("👩🏽‍🚀❤️‍🔥1️⃣🇪🇸", "👩🏽‍🚀❤️‍🔥1️⃣🇪🇸")]
    [InlineData("A\u200DB🙂\u200D", "AB🙂")]
    [InlineData("a\uD83D", "a")]
    [InlineData("<size=300>HAHA", "<size=300>HAHA")]
    public void Only_what_can_be_seen_stays_and_turns_nothing_round(string text, string seen) => Assert.Equal(seen, VisibleText.Of(text));
}
