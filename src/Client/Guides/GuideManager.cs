using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows newcomers the way. Types from 100 on only hint at a control, until the player has used it.</summary>
public sealed class GuideManager : SingletonTemplate<GuideManager>
{
    const string weakGuideKey = "WeakGuide_";
    const int FirstWeakType = 100;

    public void StartGuide(GuideType type, int guideId)
    {
        if ((int)type >= FirstWeakType && !IsLocalGuideFinish(type))
            SaveWeakGuideStatus(type, WeakGuideStatus.VALID);
    }

    public void NextGuide()
    {
    }

    public bool HasGuide(GuideType type) => false;

    /// <summary>At which step the running guide is.</summary>
    public int Step => 0;

    public bool IsLocalGuideFinish(GuideType type) => GetWeakGuideStatus(type) == WeakGuideStatus.FINISH;

    // Hints

    static string KeyOf(GuideType type) => string.Create(CultureInfo.InvariantCulture, $"{weakGuideKey}{PlayerData.Inst.id}_{(int)type}");

    public WeakGuideStatus GetWeakGuideStatus(GuideType type) => (WeakGuideStatus)PlayerPrefs.GetInt(KeyOf(type), 0);

    public void FinishGuide(GuideType type)
    {
    }

    public void WeakGuideFinish(GuideType type)
    {
        if (GetWeakGuideStatus(type) == WeakGuideStatus.VALID)
            SaveWeakGuideStatus(type, WeakGuideStatus.FINISH);
    }

    static void SaveWeakGuideStatus(GuideType type, WeakGuideStatus status)
    {
        PlayerPrefs.SetInt(KeyOf(type), (int)status);
        PlayerPrefs.Save();
        EventManager.Inst.onWeakGuide.Invoke(type);
    }
}
