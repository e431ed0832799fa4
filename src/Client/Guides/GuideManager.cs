namespace Vorna;

public sealed class GuideManager : SingletonTemplate<GuideManager>
{
    /// <summary>Types from 100 on only hint at a control.</summary>
    public void StartGuide(GuideType type, int guideId)
    {
    }

    public void NextGuide()
    {
    }

    public bool HasGuide(GuideType type) => false;

    public bool IsLocalGuideFinish(GuideType type) => false;

    public void WeakGuideFinish(GuideType type)
    {
    }
}
