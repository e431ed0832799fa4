namespace Vorna.LocalServer;

/// <summary>Friendly names, each with the face that goes with it.</summary>
public static class Names
{
    static readonly string[] Moods = ["Happy", "Lucky", "Brave", "Swift", "Sunny", "Clever", "Merry", "Bold", "Calm", "Witty"];
    static readonly string[] Animals = ["Cat", "Fox", "Lion", "Panda", "Rabbit"];

    /// <summary>Names of computer players.</summary>
    public static IReadOnlyList<string> People { get; } =
        ["Ana", "Bela", "Diego", "Kofi", "Lina", "Maya", "Nour", "Omar", "Rui", "Sara", "Tomas", "Zain"];

    public static (string Name, string Face) OfGuest(Random random)
    {
        var animal = Pick(Animals, random);
        return ($"{Pick(Moods, random)} {animal}", FaceOf(animal));
    }

    public static string FaceOf(string name) => $"face-{name.ToLowerInvariant()}";

    static string Pick(string[] texts, Random random) => texts[random.Next(texts.Length)];
}
