namespace Vorna;

/// <summary>Keeps taps away for a moment, while an accepted invitation leads somewhere else.</summary>
public sealed class UITopestCollider : FixedUIBase
{
    const float Moment = 2.5f;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopFixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void UpdateInfo() => After(Moment, CloseUIForm);
}
