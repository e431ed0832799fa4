namespace Vorna;

/// <summary>What players at a table can say with a tap. Each phrase is the id of its own text, so everybody reads it in his language. A new one comes last, since the server offers them by their numbers.</summary>
public static class ReadyPhrases
{
    public static readonly string[] All =
    [
        "Hello", "Thank you", "Oh my God", "Today is your day", "Nice Move", "Play Fast",
        "Today is my day", "I will eat you", "Please don't kill", "Good game", "Sorry mate!", "remove blockade",
    ];
}
