using System.IO.Compression;
using System.Text.Json;

namespace Vorna.AssetPack;

public static class Pack
{
    /// <summary>Writes the tables that a published client reads, with a version that later tables are compared with.</summary>
    public static void Texts(string sources, string target, long version)
    {
        Directory.CreateDirectory(target);
        foreach (var table in TextSources.Tables)
        {
            foreach (var language in TextSources.Languages.Keys)
            {
                var texts = TextSources.Read(sources, table, language) ?? [];
                texts["timestamp"] = version.ToString();
                File.WriteAllText(Path.Combine(target, $"{language}{table}.json"), JsonSerializer.Serialize(texts, Utils.JsonSerializerOptions));
            }
        }
    }

    /// <summary>The same folder always gives the same bytes, so that clients fetch a bundle again only when it has changed.</summary>
    public static void Bundle(string folder, string file)
    {
        using var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create);
        foreach (var path in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var entry = archive.CreateEntry(Path.GetRelativePath(folder, path).Replace('\\', '/'));
            entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
            using var target = entry.Open();
            using var source = File.OpenRead(path);
            source.CopyTo(target);
        }
    }
}
