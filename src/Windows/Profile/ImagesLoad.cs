using Vorna.Engine;

namespace Vorna;

/// <summary>The medals that a player wears, small beside his name.</summary>
public sealed class ImagesLoad : Component
{
    [Bind("*")] readonly MedalPicture[] images = null!;

    /// <param name="datas">Where their pictures are; what has no place is left out.</param>
    public void Show(IEnumerable<string?> datas)
    {
        var shown = datas.Where(static url => !string.IsNullOrEmpty(url)).ToList();
        Node.SetActive(shown.Count > 0);
        foreach (var (index, image) in images.Index())
        {
            image.Node.SetActive(index < shown.Count);
            if (index < shown.Count)
                image.Show(shown[index]);
        }
    }
}
