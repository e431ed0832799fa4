namespace Vorna;

/// <summary>Holds a newcomer's taps back for a moment while his first stars fly.</summary>
public sealed class UITravelEmpty : PopupUIBase
{
    const float Life = 3;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void UpdateInfo() => AfterIfSeen(Life, DestroyUIForm);
}
