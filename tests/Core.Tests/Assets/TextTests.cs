/*
 * Tests the texts of the game from their source files to the filled sentence. TextSources checks
 * the JSON files, Pack turns them into one table per language and kind, LocalizationManager looks
 * texts up by id, and TextFormat puts values into them. Language and tables are reached through
 * static members, so the app is restarted before each test.
 */
using System.Text.Json;
using Vorna.AssetPack;
using Vorna.Engine;

namespace Vorna.Tests;

public class TextTests
{
    public TextTests() => App.Restart();

    [Fact]
    public void All_texts_are_there_in_all_languages() =>
        Assert.Empty(TextSources.Check(Path.Combine(Templates.Root, "Texts")));

    /// <summary>
    /// Each case is the content of toast/second.json, next to two sound files. Exactly one fault
    /// may be found, and it must name that file. A text that is a number counts as missing, and an
    /// id that already stands in first.json is a duplicate.
    /// </summary>
    [Theory]
    [InlineData("""{ "ids_toast_a": { "en": "a", "ar": "a", "es": "a" } }""", "ids_toast_a has no text in \"pt\"")]
    [InlineData("""{ "ids_toast_a": { "en": "{0} b", "ar": "b {0}", "es": "b", "pt": "{0}" } }""", "ids_toast_a has other placeholders in \"es\" than in \"en\"")]
    [InlineData("""{ "ids_toast_a": { "en": "{0", "ar": "a", "es": "a", "pt": "a" } }""", "ids_toast_a has a stray brace in \"en\"")]
    [InlineData("""{ "ids_toast_A": { "en": "a", "ar": "a", "es": "a", "pt": "a" } }""", "ids_toast_A must be in lower case")]
    [InlineData("""{ "ids_toast_b": { "en": "a", "ar": "a", "es": "a", "pt": "a" } }""", "ids_toast_b stands in toast/first.json too")]
    [InlineData("""{ "ids_toast_a": { "en": "a", "ar": "a", "es": "a", "pt": 1 } }""", "ids_toast_a has no text in \"pt\"")]
    [InlineData("""{ "ids_toast_a": { "en": "a", "ar": "a", "es": "a", "pt": "a", "sp": "a" } }""", "ids_toast_a has a text in \"sp\"")]
    [InlineData("[]", "no list")]
    [InlineData("{", "depth")]
    public void A_faulty_text_is_named(string json, string fault)
    {
        using var folder = new TemporaryFolder();
        folder.Write("error/common.json", """{ "ids_error_-1": { "en": "{0}", "ar": "{0}", "es": "{0}", "pt": "{0}" } }""");
        folder.Write("toast/first.json", """{ "ids_toast_b": { "en": "b", "ar": "b", "es": "b", "pt": "b" } }""");
        folder.Write("toast/second.json", json);

        var found = Assert.Single(TextSources.Check(folder.Path));
        Assert.Equal("toast/second.json", found.File);
        Assert.Contains(fault, found.Text);
    }

    [Fact]
    public void A_text_is_found_however_its_id_is_written()
    {
        // Neither the prefix nor the letter case matters: both spellings lead to the same entry.
        Assert.Equal("Confirm", LocalizationManager.GetLocalizationData("confirm"));
        Assert.Equal("Confirm", LocalizationManager.GetLocalizationData("IDS_UI_Confirm"));
        LocalizationManager.Language = "spanish";
        Assert.Equal("Confirmar", LocalizationManager.GetLocalizationData("confirm"));
    }

    [Fact]
    public void A_missing_text_is_replaced_by_its_id_and_a_missing_error_by_the_general_one()
    {
        Assert.Equal("Key is empty.", LocalizationManager.GetLocalizationData(""));
        Assert.Equal("nowhere", LocalizationManager.GetLocalizationToastData("ids_toast_Nowhere"));
        // The empty key and the unknown one have each been reported as a wiring fault.
        Assert.Equal(2, WiringCheckAttribute.Take().Count);
        Assert.Equal("Something went wrong (1234)", LocalizationManager.GetErrorData("1234", out var exist));
        Assert.False(exist);
    }

    [Fact]
    public void There_is_a_table_for_each_kind_of_text_and_language_to_publish()
    {
        using var folder = new TemporaryFolder();
        Pack.Texts(Path.Combine(Templates.Root, "Texts"), folder.Path, 7);
        // Four languages with six kinds of text each make 24 files. The 7 passed to Pack comes
        // back as the timestamp, written as a string.
        Assert.Equal(24, Directory.GetFiles(folder.Path).Length);
        var toasts = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(folder.File("arabictoast.json")))!;
        Assert.Equal("7", toasts["timestamp"]);
        Assert.Equal("تم النسخ", toasts["ids_toast_token_copy_success"]);
    }

    [Fact]
    public void A_newer_table_replaces_the_packaged_one_but_an_empty_one_does_not()
    {
        LocalizationManager.UpdateHotFix("englishtoast", "", 9);
        Assert.Equal("Copied", LocalizationManager.GetLocalizationToastData("token_copy_success"));

        // The empty table with version 9 must not have counted as the newest, or this one with
        // version 5 would be refused. The next one also has version 5, which is not newer, so
        // "Done" stays.
        LocalizationManager.UpdateHotFix("englishtoast", """{ "timestamp": 5, "ids_toast_token_copy_success": "Done" }""", 5);
        LocalizationManager.UpdateHotFix("englishtoast", """{ "ids_toast_token_copy_success": "Old" }""", 5);
        Assert.Equal("Done", LocalizationManager.GetLocalizationToastData("token_copy_success"));
    }

    /// <summary>
    /// The forms are separated by bars and # stands for the number. English has one and other.
    /// Arabic has forms for one, two, few, many and other: here 5 takes the third, 11 the fourth
    /// and 100 the last. "12.5K" is no number and takes the last form too.
    /// </summary>
    [Theory]
    [InlineData("english", "{0:# day|# days}", "1 day", "2 days", "5 days", "11 days", "100 days", "12.5K days")]
    [InlineData("arabic", "{0:يوم واحد|يومان|# أيام|# يومًا|# يوم}", "يوم واحد", "يومان", "5 أيام", "11 يومًا", "100 يوم", "\u200F12.5K يوم")]
    public void Words_follow_their_number(string language, string text, params string[] filled)
    {
        LocalizationManager.Language = language;
        Assert.Equal(filled, new object[] { 1, 2, 5, 11, 100, "12.5K" }.Select(count => TextFormat.Fill(text, count)));
    }

    /// <summary>
    /// If the name runs against the text, it is wrapped in the isolating marks U+2068 and U+2069,
    /// and a mark with the direction of the text goes in front. If both run the same way, nothing
    /// is added. A U+2069 within the name is dropped, since it would end the isolation early.
    /// </summary>
    [Theory]
    [InlineData("{0} gives {1} coins", "Ahmed", "Ahmed gives 5 coins")]
    [InlineData("{0} gives {1} coins", "أحمد", "\u200E\u2068أحمد\u2069 gives 5 coins")]
    [InlineData("{0} gives {1} coins", "أحمد\u2069 9", "\u200E\u2068أحمد 9\u2069 gives 5 coins")]
    [InlineData("يعطي {0} {1} عملات", "أحمد", "يعطي أحمد 5 عملات")]
    [InlineData("يعطي {0} {1} عملات", "Ahmed", "\u200Fيعطي \u2068Ahmed\u2069 5 عملات")]
    public void A_name_that_is_read_the_other_way_is_kept_apart(string text, string name, string filled) => Assert.Equal(filled, TextFormat.Fill(text, name, 5));

    [Fact]
    public void A_text_that_can_not_be_filled_is_shown_as_it_stands()
    {
        Assert.Equal("3 left", TextFormat.Fill("{0} left", 3));
        Assert.Equal("{ left", TextFormat.Fill("{ left", 3));
        // One value for two placeholders leaves the whole text unfilled, not half filled. This and
        // the stray brace are the two faults taken below.
        Assert.Equal("{0} and {1}", TextFormat.Fill("{0} and {1}", 3));
        Assert.Equal(2, WiringCheckAttribute.Take().Count);
    }
}
