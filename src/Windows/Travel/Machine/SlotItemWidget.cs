using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>A sign on a reel, blurred as long as the reel runs. What a contest collects has a picture of its own.</summary>
public sealed class SlotItemWidget : BaseBehaviour
{
    /// <summary>In the order of the kinds, which begins with 1.</summary>
    static readonly string[] names = ["crystal-1", "crystal-2", "crystal-3", "energy", "bomb", "shield", "mascot", "medal", "star"];
    static readonly string[] paths = [.. names.Select(static name => $"Textures/Look/t-{name}")], blurredPaths = [.. paths.Select(static path => $"{path}-blur")];

    [Bind] readonly Image icon = null!;
    [Bind] readonly RawImage activityIcon = null!;

    SlotMachineItemType slotMachineItemType;
    bool isBlur;

    /// <summary>Its place on the strip.</summary>
    public int Index { get; set; }

    static TravelFunActivity? Activity => VornaTravelLogic.Inst.LogicData.travelFunActivity.Value;

    /// <summary>Another contest has begun.</summary>
    public void OnActivityChanged(TravelFunActivity? activity)
    {
        if (activity != null && slotMachineItemType == SlotMachineItemType.ActivityProps)
            ShowActivity(activity);
    }

    static string PictureOf(SlotMachineItemType sign, bool blur) => (blur ? blurredPaths : paths)[Math.Clamp((int)sign, 1, paths.Length) - 1];

    /// <param name="useOld">Keeps the sign and only changes how sharp it is.</param>
    public void UpdateIcon(SlotMachineItemType slotMachineItemType, bool blur, bool useOld)
    {
        if (useOld && blur == isBlur)
            return;
        isBlur = blur;
        if (!useOld)
            this.slotMachineItemType = slotMachineItemType;
        icon.Sprite = Pictures.Load(PictureOf(this.slotMachineItemType, blur));
        icon.Enabled = true;
        activityIcon.Hide();
        activityIcon.Texture = null;
        if (this.slotMachineItemType == SlotMachineItemType.ActivityProps && Activity is { } activity)
            ShowActivity(activity);
    }

    void ShowActivity(TravelFunActivity activity) => activityIcon.LoadUrl(isBlur ? activity.imageUrl2 : activity.imageUrl1, onFinish: isThere => icon.Enabled = !isThere);
}
