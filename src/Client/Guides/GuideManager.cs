namespace Vorna;

public sealed class GuideManager : SingletonTemplate<GuideManager>
{
    public bool HasGuide(GuideType type) => false;

    public bool IsLocalGuideFinish(GuideType type) => false;

    public void WeakGuideFinish(GuideType type)
    {
    }
}
