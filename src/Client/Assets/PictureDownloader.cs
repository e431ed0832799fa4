namespace Vorna;

public sealed class PictureDownloader : Singleton<PictureDownloader>
{
    public void UnloadUnuse()
    {
    }
}
