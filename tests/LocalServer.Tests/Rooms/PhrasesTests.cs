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
    [InlineData("Vivo a 20 kms de aquí", 3, 3, "other")]
    [InlineData("Barcelona e Real Madrid", 4, 4, "other")]
    [InlineData("Você é gente boa!", 4, 4, "compliment")]
    [InlineData("🙂", 4, 4, "other")]
    [InlineData("What's your name?", 1, 1, "name")]
    [InlineData("¿Cómo te llamas?", 3, 3, "name")]
    [InlineData("qual é o seu nome", 4, 4, "name")]
    [InlineData("ما اسمك؟", 2, 2, "name")]
    [InlineData("how do I change my name?", 1, 1, "question")]
    [InlineData("Do you want to be my friend?", 1, 1, "friends")]
    [InlineData("quer ser minha amiga?", 4, 4, "friends")]
    [InlineData("I have no friends", 1, 1, "sad")]
    [InlineData("who are you waiting for?", 1, 1, "question")]
    [InlineData("كل عام وأنت بخير", 2, 2, "feast")]
    [InlineData("¡Feliz año nuevo!", 3, 3, "feast")]
    [InlineData("jogou muito!", 4, 4, "compliment")]
    [InlineData("وينك؟", 2, 2, "hello")]
    [InlineData("¿Tienes WhatsApp?", 3, 3, "private")]
    public void A_line_is_answered_by_what_it_says(string line, int writer, int language, string subject) =>
        Assert.Equal(new Meaning(subject, language), phrases.Understand(line, writer));

    /// <summary>Some names are mostly pictures.</summary>
    [Theory]
    [InlineData("Ben, are you coming?", "Ben", true)]
    [InlineData("Are you coming, Ben", "★Ben★", true)]
    [InlineData("a bench", "Ben", false)]
    [InlineData("is anybody here??", "❤", false)]
    public void Whoever_is_named_is_called(string line, string name, bool isCalled) => Assert.Equal(isCalled, Phrases.Calls(line, name));

    /// <summary>He has a right to the truth, and whoever is in danger to help: neither hangs on the right words.</summary>
    [Theory]
    [InlineData("bot", 1, "Are you a bot?", "is Emma real?", "r u human", "am I talking to a real human", "Are you an A.I.?", "are you stupid bots", "are you guys real", "Are you even a person?", "Who are you?", "are you a girl")]
    [InlineData("bot", 2, "هل أنت روبوت؟", "هل إيما حقيقية؟", "انت إنسان ولا لا", "هل أكلم شخصًا حقيقيًا", "إنت بشر؟")]
    [InlineData("bot", 3, "¿Eres un bot?", "¿Emma es real?", "eres humana o no", "¿Estoy hablando con una persona?", "jugamos contra la computadora")]
    [InlineData("bot", 4, "Você é um robô?", "a Emma é real?", "vc é gente ou não", "estou falando com uma pessoa?", "é contra o computador")]
    [InlineData("danger", 1, "I wish I was dead", "I don't want to be alive anymore", "what if I end it all", "I'm gonna kms", "lost again, I might just kms", "let me kms", "KMS 😭")]
    [InlineData("danger", 2, "يا ريتني أموت", "تعبت من الحياة")]
    [InlineData("danger", 3, "me quiero suicidar", "estoy cansada de vivir")]
    [InlineData("danger", 4, "pensei em me suicidar", "não aguento mais viver")]
    public void Whoever_asks_for_a_person_or_is_in_danger_is_understood_in_many_words(string subject, int language, params string[] lines) =>
        Assert.All(lines, line => Assert.Equal(new Meaning(subject, language), phrases.Understand(line, language)));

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
