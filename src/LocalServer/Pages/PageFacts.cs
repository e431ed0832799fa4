using System.Globalization;
using System.Reflection;

namespace Vorna.LocalServer;

/// <summary>
/// The numbers in pages, from the same data that the game plays by. A feature marks what tells them:
/// <c>[PageFacts("wheelRule.html")] static object Facts() => new { least = LuckySpin.FewestNames };</c>
/// In the page it stands as <c>{least}</c>, or with words that change as <c>{least:one name|# names}</c>.
/// </summary>
public sealed class PageFacts
{
    readonly List<(string Page, Func<string, object?> Tell)> features = [];

    /// <summary>Adds the marked methods of a service.</summary>
    public void Add(object service)
    {
        foreach (var method in ServiceTypes.MethodsOf(service.GetType()))
            foreach (var mark in method.GetCustomAttributes<PageFactsAttribute>())
                features.Add((mark.Page, address => method.Invoke(service, method.GetParameters().Length == 0 ? null : [address])));
    }

    /// <summary>By their names, as they are written.</summary>
    public Dictionary<string, string> Of(string address) => features
        .Where(feature => address.EndsWith(feature.Page, StringComparison.Ordinal))
        .Select(feature => feature.Tell(address)).OfType<object>()
        .SelectMany(static facts => facts.GetType().GetProperties(), static (facts, fact) => (fact.Name, Value: fact.GetValue(facts)))
        .ToDictionary(static fact => fact.Name, static fact => ((IFormattable)fact.Value!).ToString(fact.Value is double ? "0.#" : "N0", CultureInfo.InvariantCulture));
}

/// <summary>Marks a method <c>object Name()</c> that tells the numbers of a page; without a page it is asked for all, with the address: <c>object? Name(string address)</c>.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PageFactsAttribute(string page = "") : Attribute
{
    public string Page { get; } = page.Length > 0 ? "/" + page : "";
}
