namespace Vorna.LocalServer.Tests;

public sealed class PhrasesTests
{
    readonly Phrases phrases = new(new ServerOptions { DataFolder = "" });

    /// <summary>In the language of the line, or, where it says nothing known, in that of its writer.</summary>
    [Theory]
    [InlineData("Hello everybody, how's it going?", 1, 1, "mood")]
    [InlineData("@Emma HI!!", 3, 3, "hello")]
    [InlineData("من يلعب لعبة؟", 2, 2, "game")]
    [InlineData("السلام عليكم", 1, 2, "greeting")]
    [InlineData("¿Cómo están?", 1, 3, "mood")]
    [InlineData("Valeu, gente", 4, 4, "thanks")]
    [InlineData("how do I get more coins?", 1, 1, "coins")]
    [InlineData("كيف احصل على عملات؟", 2, 2, "coins")]
    [InlineData("Is this a chip?", 1, 1, "question")]
    [InlineData("Is anybody there?", 1, 1, "hello")]
    [InlineData("I am new here. Where are you from?", 1, 1, "from")]
    [InlineData("soy nueva aquí, ¿qué tal?", 3, 3, "mood")]
    [InlineData("Hi, I'm new here", 1, 1, "new")]
    [InlineData("my dog died", 1, 1, "sad")]
    [InlineData("¿sabes? murio mi perro", 3, 3, "sad")]
    [InlineData("lol, I want to die", 4, 1, "danger")]
    [InlineData("🙂", 4, 4, "other")]
    public void A_line_is_answered_by_what_it_says(string line, int writer, int language, string subject) =>
        Assert.Equal(new Meaning(subject, language), phrases.Understand(line, writer));

    /// <summary>Some names are mostly pictures.</summary>
    [Theory]
    [InlineData("Ben, are you coming?", "Ben", true)]
    [InlineData("Are you coming, Ben", "★Ben★", true)]
    [InlineData("a bench", "Ben", false)]
    [InlineData("is anybody here??", "❤", false)]
    public void Whoever_is_named_is_called(string line, string name, bool isCalled) => Assert.Equal(isCalled, Phrases.Calls(line, name));

    /// <summary>Whatever is heard has its answers, and no line asks for more than one name.</summary>
    [Fact]
    public void All_languages_have_something_to_say()
    {
        foreach (var language in Enumerable.Range(1, 4).Select(number => phrases.In(number)!))
        {
            Assert.Empty(language.Heard.Keys.Concat(["question", "other"]).Except(language.Answers.Keys));
            foreach (var line in new[] { language.Welcome, language.Farewell, language.Seated, language.Won, language.Lost }.SelectMany(lines => lines))
                Assert.Contains("Ana", string.Format(null, line, "Ana"));
            foreach (var talk in language.Talks)
                Assert.Equal((talk.Asks, talk.Asks), (talk.Lines.Any(line => line.Contains("{0}")), talk.Then is { Length: > 0 }));
        }
    }
}
