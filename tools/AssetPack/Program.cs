/*
 * Chooses a job by the first argument and the number of those after it, and hands the work to
 * Pack, GoodsPack or PatchPack. Printing faults and setting the exit code stay here: 0 when all
 * went well, 1 when faults were found, 2 when the arguments fit no job.
 */
using Vorna;
using Vorna.AssetPack;

// Makes from the sources what is published.
switch (args)
{
    case ["check", var sources]:
        return Check(sources);

    case ["texts", var sources, var target]:
        // Faults in the texts end the job before anything is written, so tables already in the
        // target stay as they are.
        if (Check(sources) != 0)
            return 1;
        // The version is the time in seconds, so a later run gets a higher one as long as the
        // clock runs forward.
        Pack.Texts(sources, target, DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        return 0;

    case ["bundle", var folder, var file]:
        Pack.Bundle(folder, file);
        Console.WriteLine(FileIntegrityChecker.CalculateMD5(file));
        return 0;

    case ["goods", var assets, var target]:
        var faults = GoodsPack.Write(assets, target);
        // Each fault is shown against goods.json, even when a drawing caused it; the message
        // begins with the kind and id of the good.
        foreach (var fault in faults)
            Console.WriteLine($"{Path.GetFullPath(Path.Combine(assets, GoodsCatalogue.Folder, "goods.json"))} : error GOODS: {fault}");
        return faults.Count > 0 ? 1 : 0;

    case ["patch", var assets, var target, .. var features]:
        // "FEATURE=a,b" gives the folders a and b to that feature. The name has to be a member of
        // AssetBundleTag in the same case, and naming a feature twice throws.
        PatchPack.Write(assets, target, features.Select(feature => feature.Split('=')).ToDictionary(feature => Enum.Parse<AssetBundleTag>(feature[0]), feature => feature[1].Split(',')));
        return 0;

    default:
        Console.Error.WriteLine("""
            AssetPack check SOURCES          says what is wrong with the texts
            AssetPack texts SOURCES TARGET   checks the texts and writes one table for each language
            AssetPack bundle FOLDER FILE     packs a folder with its bundle.json, and prints the file's MD5
            AssetPack patch ASSETS TARGET FEATURE=FOLDER,FOLDER ...   packs features that clients fetch when they need them
            AssetPack goods ASSETS TARGET    draws the bundles of all goods, and lists them with their checksums
            """);
        return 2;
}

// In the form that a build shows as its own errors.
static int Check(string sources)
{
    var faults = TextSources.Check(sources);
    foreach (var fault in faults)
        Console.WriteLine($"{Path.GetFullPath(Path.Combine(sources, fault.File))} : error TEXT: {fault.Text}");
    return faults.Count > 0 ? 1 : 0;
}
