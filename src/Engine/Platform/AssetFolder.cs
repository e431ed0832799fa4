namespace Vorna.Engine;

/// <summary>Where the assets lie: beside the program, or in the repository it was built in.</summary>
static class AssetFolder
{
    public static string Path { get; } = Find();

    /// <summary>Only a published program has them beside it.</summary>
    public static bool IsPublished { get; } = Path == System.IO.Path.Combine(new DirectoryInfo(AppContext.BaseDirectory).FullName, "assets");

    static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var assets = System.IO.Path.Combine(folder.FullName, "assets");
            if (Directory.Exists(assets))
                return assets;
        }
        return "assets";
    }
}
