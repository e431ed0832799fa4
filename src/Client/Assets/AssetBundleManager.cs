namespace Vorna;

public sealed class AssetBundleManager : Singleton<AssetBundleManager>
{
    public void UnloadUnuse()
    {
    }
}
