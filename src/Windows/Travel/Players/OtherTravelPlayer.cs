using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Whom the player raids, with the marks at which he aims.</summary>
public sealed class OtherTravelPlayer : BaseTravelPlayer
{
    [Bind] readonly Button btnStealCrosshair1 = null!;
    [Bind] readonly Button btnStealCrosshair2 = null!;
    [Bind] readonly Button btnStealCrosshair3 = null!;
    [Bind] readonly Button btnAttackCrosshair = null!;
    [Bind] readonly TravelTalk travelTalk = null!;

    Button[] StealCrosshairs => field ??= [btnStealCrosshair1, btnStealCrosshair2, btnStealCrosshair3];

    protected override void OnCreated()
    {
        Bind(btnAttackCrosshair, static () => UITravel.Current?.OtherRoad.Bomb.Throw());
        foreach (var crosshair in StealCrosshairs)
            Bind(crosshair, () => OnClickSteal(crosshair));
    }

    static bool IsGroping => Controller?.WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseMascot) == true;

    protected override void OnUpdate()
    {
        var isBusy = IsGroping;
        foreach (var crosshair in StealCrosshairs)
            crosshair.IsBusy = isBusy;
    }

    void OnClickSteal(Button crosshair)
    {
        if (UITravel.Current is not { } screen || IsGroping)
            return;
        screen.Theft.CrosshairTarget = crosshair.Node.Position;
        Present(crosshair, false);
        screen.Controller.ClickStealCrosshair(() => ShowStealCrossHair(true));
        TravelSellingPoints.ClickSteal();
    }

    public void ShowEmoji(bool show) => travelTalk.ShowEmoji(show);

    public void SetAttackBtnEnable(bool flag) => btnAttackCrosshair.Interactable = flag;

    public Vector2 GetCrosshairAttackPos => btnAttackCrosshair.Node.Position;

    public void SetAttackCrosshairActive(bool flag)
    {
        if (flag && IsInTravel && Shape is { } config)
            btnAttackCrosshair.Node.AnchoredPosition = TravelCarConfig.Point(config.bombCrosshairPos);
        Present(btnAttackCrosshair, flag && IsInTravel);
    }

    public void ShowStealCrossHair(bool show)
    {
        foreach (var crosshair in StealCrosshairs)
            Present(crosshair, show);
    }

    static void Present(Button crosshair, bool isThere) => WindowMotion.Show(crosshair.Node, isThere, crosshair.Node);

    public void ResetStealCrossHairPos()
    {
        if (!IsInTravel || Shape is not { } config)
            return;
        foreach (var (index, crosshair) in StealCrosshairs.Index())
            crosshair.Node.AnchoredPosition = TravelCarConfig.Point(config.stealCrosshairPos, index);
        travelTalk.Node.AnchoredPosition = TravelCarConfig.Point(config.talkPos);
    }
}
