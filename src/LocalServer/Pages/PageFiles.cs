using System.Xml;
using System.Xml.Linq;
using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>
/// Sends the documents that the client draws in place of web pages. The file of an address lies under assets/Pages and holds all languages;
/// what is sent holds the one that was asked for, and only what fits the other words of the address.
/// Numbers in it are told by their features, as <see cref="PageFacts"/> says.
/// A page can be like another one, with words of its own: <c>&lt;Page like="/front/RulePages/rule.html" mode="6"/&gt;</c>.
/// </summary>
public sealed class PageFiles(ServerOptions options, PageFacts? facts = null)
{
    const string Ending = ".page";

    /// <summary>In the order of the clients' numbers for them, from 1.</summary>
    static readonly string[] Languages = ["en", "ar", "es", "pt"];

    readonly string folder = Path.Combine(options.AssetsFolder, "Pages");

    [Get("/front/RulePages/*", BeforeLogin = true)]
    [Get("/front/Privilege1260/*", BeforeLogin = true)]
    [Get("/front/PrivilegeIntimacy/*", BeforeLogin = true)]
    [Get("/front/PrivilegeRoyal/*", BeforeLogin = true)]
    [Get("/front/Events/*", BeforeLogin = true)]
    [Get("/front/Banners/*", BeforeLogin = true)]
    public IResult Send(ApiCall call) =>
        Read(call.Http.Request.Path, call.Http.Request.Query.ToDictionary(static word => word.Key, static word => word.Value.ToString())) is { } page
            ? Results.Text(page, "application/xml")
            : Results.NotFound();

    /// <summary>The addresses of all pages.</summary>
    public IEnumerable<string> All => Directory.Exists(folder)
        ? Directory.EnumerateFiles(folder, "*" + Ending, SearchOption.AllDirectories)
            .Select(file => "/" + Path.ChangeExtension(Path.GetRelativePath(folder, file).Replace('\\', '/'), ".html"))
        : [];

    /// <summary>What is sent for an address; nothing without a page of exactly its name.</summary>
    public string? Read(string address, Dictionary<string, string> query)
    {
        if (Read(address) is not { } page)
            return null;
        if ((string?)page.Attribute("like") is { } other)
        {
            foreach (var word in page.Attributes())
                query[word.Name.LocalName] = word.Value;
            page = Read(other)!;
        }
        var language = int.TryParse(query.GetValueOrDefault("lang"), out var number) && number > 0 && number <= Languages.Length ? Languages[number - 1] : Languages[0];
        Prepare(page, language, query);
        var numbers = facts?.Of(address) ?? [];
        foreach (var word in page.DescendantsAndSelf().Attributes().Where(static word => word.Value.Contains('{')))
            word.Value = NumberForms.Fill(word.Value, numbers.GetValueOrDefault, language == "ar");
        return page.ToString(SaveOptions.DisableFormatting);
    }

    XElement? Read(string address)
    {
        if (address.EndsWith('/'))
            address += "index.html";
        if (!All.Contains(address))
            return null;
        using var reader = XmlReader.Create(Path.Combine(folder, Path.ChangeExtension(address, Ending).TrimStart('/')), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
        return XElement.Load(reader);
    }

    static void Prepare(XElement block, string language, IReadOnlyDictionary<string, string> asked)
    {
        foreach (var child in block.Elements().ToArray())
        {
            var isWords = Languages.Contains(child.Name.LocalName);
            if (child.Name.LocalName == language)
                Say(block, child);
            if (isWords || !Fits(child, asked))
                child.Remove();
            else
                Prepare(child, language, asked);
        }
    }

    /// <summary>The words of a language become those of their block.</summary>
    static void Say(XElement block, XElement words)
    {
        foreach (var word in words.Attributes())
            block.SetAttributeValue(word.Name, word.Value);
        if (words.Value.Length > 0)
            block.SetAttributeValue("text", words.Value);
    }

    /// <summary>A block can depend on the address: <c>when="name=value other=value"</c>, <c>unless="name=value"</c>. One that is <c>open="name=value"</c> is shown first.</summary>
    static bool Fits(XElement block, IReadOnlyDictionary<string, string> asked)
    {
        var fits = Holds("when") != false && Holds("unless") != true;
        if (Holds("open") is { } isOpen)
            block.SetAttributeValue("open", isOpen ? "true" : null);
        block.SetAttributeValue("when", null);
        block.SetAttributeValue("unless", null);
        return fits;

        bool? Holds(string condition) => ((string?)block.Attribute(condition))?.Split(' ').All(word => word.Split('=') is [var name, var value] && asked.GetValueOrDefault(name) == value);
    }
}
