using System.Globalization;

namespace Vorna;

/// <summary>A guide that runs.</summary>
public abstract class GuideImpl(GuideConst guideConst)
{
    public int guideId { get; set; }

    public GuideStep? currentStep => guideConst.GetStep(guideId);

    /// <summary>Says whether there was one more step.</summary>
    public bool nextGuide()
    {
        if (guideConst.NextStep(guideId) is not { } next)
            return false;
        guideId = next.guideStep;
        return true;
    }

    public virtual void StartGuide()
    {
    }

    public virtual void StartStepGuide(int guideId)
    {
    }

    public virtual void FinishGuide()
    {
    }

    /// <summary>Remembers how far the player is.</summary>
    protected static void Remember(string key, GuideStepStatus status) =>
        PlayerPrefs.SetInt(key + PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture), (int)status);
}
