using Vorna.Engine;

namespace Vorna;

/// <summary>Pictures that serve under several names: what a feature asks for, and where it lies.</summary>
public sealed class PictureNames : BaseJsonLoader<PictureNames, Dictionary<string, string>>
{
    protected override string assetPath => "Txts/pictureNames";

    public static Sprite? Find(string path) => Pictures.Find(path) ?? Pictures.Find(Inst.values?.GetValueOrDefault(path));

    public static bool HasFolder(string path) => Inst.values?.Keys.Any(name => name.StartsWith(path + "/", StringComparison.Ordinal)) == true;
}
