namespace Vorna;

/// <summary>To a picture of one's own.</summary>
public sealed class UploadGuide() : GuideImpl(new UploadGuideConst())
{
    public override void FinishGuide() => EventManager.Inst.SetUploadGuide.Invoke(false);
}

public sealed class UploadGuideConst() : GuideConst(GuideType.UPLOAD_GUIDE,
[
    new() { guideStep = 1, nextStep = 3, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_upload_guide1", skippable = true },
    new() { guideStep = 3, nextStep = 9999, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_upload_guide3", skippable = true },
]);
