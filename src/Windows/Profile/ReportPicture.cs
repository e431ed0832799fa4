using Vorna.Engine;

namespace Vorna;

/// <summary>The picture that goes with a report: chosen, shown, and taken back.</summary>
sealed class ReportPicture
{
    readonly Button add, drop;
    readonly Image shown;

    public ReportPicture(Button add, Image shown, Button drop)
    {
        (this.add, this.shown, this.drop) = (add, shown, drop);
        add.onClick.Add(Choose);
        drop.onClick.Add(Clear);
    }

    /// <summary>Where it lies on this machine; empty when there is none.</summary>
    public string Path { get; private set; } = "";

    void Choose() => NativeCall.OpenPhoto(add, Take);

    void Take(byte[] bytes, string path)
    {
        Clear();
        Path = PictureDownloader.Inst.SaveImageBytes(bytes, path, ResEnum.Feedback);
        shown.Sprite = Pictures.Decode(bytes) is { } picture ? new Sprite(picture) : null;
        ShowParts(true);
    }

    public void Clear()
    {
        Path = "";
        shown.Sprite?.Texture.Dispose();
        shown.Sprite = null;
        ShowParts(false);
    }

    void ShowParts(bool hasPicture)
    {
        shown.Node.SetActive(hasPicture);
        drop.Node.SetActive(hasPicture);
        add.Node.SetActive(!hasPicture);
    }
}
