using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// What players throw at each other flies from head to head.
public sealed partial class LudoBoard
{
    const string FlyingGift = "Blueprints/UI/Game/Ludo/FlyingGift";

    /// <summary>So much of the flight the gift grows; then it gets smaller again.</summary>
    const float Rise = 0.4f;

    [Bind] Node nodeLudoGift = null!;

    void AddGiftEvents()
    {
        Hear<int, int, int[]>(EventEnum.LudoSendGift, SendGift);
        Hear<int, int, bool>(EventEnum.PlayPelmarGift, ShowGifts);
    }

    void CheckSetGift()
    {
        LDGiftManager.Inst.LoadCacheConfig();
        CanSendGift = !isInChatRoom && !Game.isGuide && !Game.IsWatching && LDGiftManager.Inst.GiftConfigs.Count > 0;
    }

    /// <param name="sendId">−1 when somebody has thrown it who only looks on.</param>
    public void SendGift(int giftId, int sendId, int[] recieveIds)
    {
        var from = sendId == -1 ? LDConfig.MyselfSitId : Game.GetPlayerSitId(sendId);
        foreach (var receiver in recieveIds)
        {
            var to = Game.GetPlayerSitInfo(receiver)?.SitId ?? LDConfig.InvaildSitId;
            if (sendId == -1 || sendId == receiver)
                ShowGifts(to, giftId, true);
            else if (to != LDConfig.InvaildSitId && SceneNodeAgent.FetchObject(nodeLudoGift, FlyingGift, this, false) is { } flying)
                AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(giftId, flying, gift => GitfMove(from, to, giftId, flying, gift), _ => Land(flying));
        }
    }

    void GitfMove(int sendSit, int toSit, int giftId, Node flying, LDGiftBundle bundle)
    {
        var (start, end) = (GetHeadPos(sendSit), GetHeadPos(toSit));
        if (bundle.config is not { } config || (start == Vector2.Zero && end == Vector2.Zero))
        {
            Land(flying);
            return;
        }
        HeadGiftCtrl.PlaySound(bundle);
        flying.SetActive(true);
        flying.Position = start;

        var picture = flying.Find("img")!;
        picture.GetComponent<Image>()!.Sprite = bundle.vfxIcon;
        picture.Angle = 0;
        var shadow = flying.Find("shadow")!;
        shadow.SetActive(config.useShadow);
        shadow.AnchoredPosition = config.shadowPos;
        if (config.vfxNeedRotation)
            picture.TurnTo(-360, config.flyDuration).With(Eases.Linear);
        var side = new Vector2(config.yFlip && GetSeat(toSit)?.IsMirrored == true ? -1 : 1, 1);
        picture.Scale = side;
        picture.ScaleTo(side * config.vfxScale, config.flyDuration * Rise).Then(() => picture.ScaleTo(side, config.flyDuration * (1 - Rise)));
        flying.MoveWorldTo(end, config.flyDuration).With(Eases.OutCubic).Then(() =>
        {
            Land(flying);
            ShowGifts(toSit, giftId, false);
        });
    }

    void Land(Node flying)
    {
        flying.Find("img")?.KillTweens();
        flying.KillTweens();
        SceneNodeAgent.ReturnObject(this, flying);
    }

    void ClearGifts()
    {
        foreach (var flying in nodeLudoGift.Children.ToArray())
            Land(flying);
    }

    public void ShowGifts(int sitId, int gId, bool showSound) => GetSeat(sitId)?.PlayGift(gId, showSound);
}
