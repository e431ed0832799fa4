using System.Text.Json.Nodes;

namespace Vorna.AssetPack;

/// <summary>The figures of the journey: its cars, each drawing in every finish, and those who drive them.</summary>
static class JourneyFigures
{
    /// <summary>The first levels go on foot; their figure comes with the game.</summary>
    const int FirstCar = 2001003;

    /// <summary>The group in the list of bundles.</summary>
    public const string Group = "journey";

    static readonly string[] drawings = ["saffron", "green", "lagoon", "poppy", "plum", "rose"];

    /// <summary>What is laid over the car: stripes, flags, fittings, gold. The first has nothing.</summary>
    const int Finishes = 5;

    /// <summary>The rider of each drawing, so that his clothes go with the car.</summary>
    static readonly (int Id, string Outfit)[] riders = [(2000001, "1"), (2000002, "2")];

    static int RiderOf(string drawing) => drawing is "saffron" or "green" or "poppy" ? riders[0].Id : riders[1].Id;

    public static IEnumerable<(int Id, byte[] Bundle)> Make(string assets)
    {
        var folder = Path.Combine(assets, GoodsCatalogue.Folder, "travel");
        var (car, rider, config) = (Read("car.blueprint"), Read("rider.blueprint"), Read("car.json"));
        foreach (var (id, outfit) in riders)
            yield return (id, Figure("drive_SkeletonData", rider.Replace("{outfit}", outfit)).ToBytes());
        for (var number = 0; number < drawings.Length * Finishes; number++)
        {
            var (drawing, finish) = (drawings[number % drawings.Length], number / drawings.Length);
            var bundle = Figure("car_SkeletonData", car.Replace("{drawing}", drawing).Replace("{finish}", FinishOf(finish)));
            var own = JsonNode.Parse(config)!;
            own["carType"] = RiderOf(drawing);
            bundle.AddText("config", own.ToJsonString());
            yield return (FirstCar + number, bundle.ToBytes());
        }

        string Read(string name) => File.ReadAllText(Path.Combine(folder, name));
    }

    static string FinishOf(int finish) => finish == 0 ? "" : $"""<Image name="finish" sprite="Textures/Travel/finish-{finish}" at="bottom" size="440,254"/>""";

    static BundleWriter Figure(string name, string template)
    {
        var bundle = new BundleWriter();
        bundle.AddText(name, template, "template");
        return bundle;
    }
}
