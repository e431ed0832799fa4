using System.Numerics;
using Common;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody at the card table, or a free seat.</summary>
public sealed class GamblingSeatWidget : Component
{
    [Bind] readonly Node empty = null!;
    [Bind] readonly Node info = null!;
    [Bind("info/head")] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind("txtName")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind] readonly Button btn = null!;
    [Bind] readonly float room = 110;

    HeadGiftCtrl giftCtrl => field ??= GetComponent<HeadGiftCtrl>()!;

    public PlayerInfo? SeatPlayer { get; private set; }

    public SeatEnum seatEnum { get; private set; }

    /// <summary>Somebody else sits here now, or nobody.</summary>
    public event Action? Changed;

    public bool YFlip => giftCtrl.IsMirrored;

    public Vector2 GetHeadPos => head.Node.LocalToWorld(head.Node.Rect.Centre);

    public Node GetChatRoot => info;

    public void Init(SeatEnum seat)
    {
        seatEnum = seat;
        giftCtrl.Window = UIDataMgr.UILDGiftGambling;
        btn.onClick.Add(() => GamblingCard.Open(SeatPlayer));
    }

    public void UpdatePlayerInfo(PlayerInfo? player)
    {
        var isOther = SeatPlayer?.Idx != player?.Idx;
        SeatPlayer = player;
        if (isOther && player != null)
            info.SetActive(false);
        WindowMotion.Show(empty, player == null);
        WindowMotion.Show(info, player != null);
        if (isOther)
        {
            giftCtrl.SetGiftItem(player == null ? 0 : GamblingLogic.Inst.LastThingAt(player.Idx));
            Changed?.Invoke();
        }
        giftCtrl.SetSitId(player == null ? -1 : (int)seatEnum, player?.Idx ?? -1);
        giftCtrl.SetGiftBtn(player != null && seatEnum != SeatEnum.OwnSeat, isBusy: player == null);
        if (player == null)
            return;
        head.Show(new MiniBetGame.SeatPlayer { playerInfo = player });
        txtName.OptimizeName(player.nikeName, player.nikeName.Length, maxWidth: room);
        nameEffect.ShowEffect(player.colorfulNickname);
    }

    public void PlayGift(int gift, bool showSound) => giftCtrl.Play(gift, showSound);

    /// <summary>He throws a chip.</summary>
    public void Throw()
    {
        head.Node.KillTweens(complete: true);
        head.Node.Scale = new Vector2(1.12f);
        head.Node.ScaleTo(1, 0.25f).With(Eases.OutBack);
    }
}

/// <summary>The card of somebody at the card table.</summary>
static class GamblingCard
{
    /// <param name="canMute">He has written something.</param>
    public static void Open(PlayerInfo? player, bool canMute = false)
    {
        if (player is not { Idx: var id })
            return;
        Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = id,
            PlayerInfo = id == PlayerData.Inst.id ? PlayerData.Inst.m_playershowInfo : new MiniBetGame.SeatPlayer { playerInfo = player },
            isShowMute = canMute && id != PlayerData.Inst.id,
            isShowAddFriendBtn = id != PlayerData.Inst.id,
            IsOverWriteGlobalInfo = true,
            PlayerInfoStyle = PlayerInfoStyle.Game,
            rModule = ReportModule.GAME,
        }, false);
    }
}
