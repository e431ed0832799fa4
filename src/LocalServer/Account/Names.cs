namespace Vorna.LocalServer;

/// <summary>Friendly names, each with the face that goes with it.</summary>
public static class Names
{
    static readonly string[] faces = ["cat", "fox", "lion", "panda", "rabbit"];

    /// <summary>In English, Arabic, Spanish and Portuguese; an animal in the place of its face. In each language the moods suit all animals, and no two languages have an animal and its mood in common.</summary>
    static readonly Words[] languages =
    [
        new("{1} {0}", ["Cat", "Fox", "Lion", "Panda", "Rabbit"],
            ["Happy", "Lucky", "Brave", "Swift", "Sunny", "Clever", "Merry", "Bold", "Calm", "Witty"],
            ["Jolly", "Kind", "Proud", "Curious", "Nimble", "Cheery", "Gentle", "Daring", "Keen", "Noble"]),
        new("{0} {1}", ["قط", "ثعلب", "أسد", "باندا", "أرنب"],
            ["سعيد", "محظوظ", "شجاع", "سريع", "مشرق", "ذكي", "مرح", "جريء", "هادئ", "لطيف"],
            ["نشيط", "حكيم", "كريم", "فضولي", "رشيق", "ودود", "مغامر", "ماهر", "باسم", "نبيل"]),
        new("{0} {1}", ["Gato", "Zorro", "León", "Panda", "Conejo"],
            ["Feliz", "Valiente", "Veloz", "Alegre", "Audaz", "Ágil", "Amable", "Genial", "Brillante", "Radiante"],
            ["Sonriente", "Elegante", "Noble", "Tenaz", "Sagaz", "Jovial", "Paciente", "Vivaz", "Formidable", "Prudente"]),
        new("{0} {1}", ["Gato", "Raposa", "Leão", "Panda", "Coelho"],
            ["Contente", "Valente", "Confiante", "Otimista", "Invencível", "Inteligente", "Gentil", "Incrível", "Brilhante", "Adorável"],
            ["Sorridente", "Elegante", "Nobre", "Tenaz", "Sagaz", "Jovial", "Paciente", "Vivaz", "Formidável", "Prudente"]),
    ];

    /// <param name="Moods">Of those whom the server plays.</param>
    /// <param name="MoodsOfGuests">Of people, so that nobody takes one of the others for his friend.</param>
    sealed record Words(string Order, string[] Animals, string[] Moods, string[] MoodsOfGuests);

    /// <summary>Computer players, with the short names of their countries. Each has a face of his name.</summary>
    public static IReadOnlyList<(string Name, string Country)> People { get; } =
    [
        ("Ana", "BR"), ("Bela", "HU"), ("Diego", "AR"), ("Kofi", "GH"), ("Lina", "LB"), ("Maya", "IN"),
        ("Nour", "EG"), ("Omar", "MA"), ("Rui", "PT"), ("Sara", "ES"), ("Tomas", "CZ"), ("Zain", "JO"),
        ("Yousef", "SA"), ("Layla", "AE"), ("Karim", "DZ"), ("Salma", "EG"), ("Hamza", "IQ"), ("Rania", "JO"), ("Tarek", "LB"),
        ("Soledad", "MX"), ("Mateo", "CO"), ("Valeria", "AR"), ("Pablo", "PE"), ("Camila", "CL"), ("Javier", "ES"), ("Paloma", "UY"),
        ("Thiago", "BR"), ("Luana", "BR"), ("Lucas", "BR"), ("Beatriz", "PT"), ("Rafael", "BR"), ("Marina", "BR"), ("Duarte", "PT"),
        ("Emma", "GB"), ("Noah", "US"), ("Priya", "IN"), ("Liam", "IE"), ("Chloe", "AU"), ("Kwame", "GH"), ("Yuki", "JP"),
    ];

    /// <summary>Computer players who only play elsewhere, named as guests are, each with his face and his language, from 1 to 4.</summary>
    public static IReadOnlyList<(string Name, string Face, int Language)> Guests { get; } =
    [
        .. from language in Enumerable.Range(0, languages.Length)
           from mood in languages[language].Moods
           from animal in Enumerable.Range(0, faces.Length)
           select (string.Format(null, languages[language].Order, languages[language].Animals[animal], mood), FaceOf(faces[animal]), language + 1),
    ];

    /// <summary>What a new player is called until he chooses a name.</summary>
    /// <param name="language">1 to 4; whatever else it is, the name is English.</param>
    public static (string Name, string Face) OfGuest(int language, Random random)
    {
        var words = languages[language >= 1 && language <= languages.Length ? language - 1 : 0];
        var animal = random.Next(faces.Length);
        return (string.Format(null, words.Order, words.Animals[animal], words.MoodsOfGuests[random.Next(words.MoodsOfGuests.Length)]), FaceOf(faces[animal]));
    }

    public static string FaceOf(string name) => $"face-{name.ToLowerInvariant()}";
}
