using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>Who got the most stars, and from whom.</summary>
public sealed class UIStarGiftTips : MovePopup, IOpensWith<LightingGameSummaryRes>
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Button btn_back = null!;
    [Bind] readonly List receiveStarGiftView = null!;
    [Bind] readonly List sendPlayerView = null!;

    /// <summary>By whoever got the stars.</summary>
    readonly Dictionary<long, RespLightingGameDetail> dicSenderCache = [];

    LightingGameSummaryRes summaryRes = new();
    LightingGameSupportUserModel? receiver;

    RespLightingGameDetail? Senders => receiver == null ? null : dicSenderCache.GetValueOrDefault(receiver.Uid);

    protected override void InitComponent()
    {
        Bind(btn_back, Return);
        receiveStarGiftView.Rows(() => summaryRes.Ranks, static user => user.Uid, (StarGiftIItem row, LightingGameSupportUserModel user) =>
            row.Show((int)user.Ranking, (int)user.Uid, user.Name, user.headPhoto, user.headStyle, (int)user.Count, () => ShowSenders(user)));
        sendPlayerView.Rows(() => Senders?.Ranks, static sender => sender.User.UserId, static (StarGiftIItem row, LightingGameSender sender, int place) =>
            row.Show(place + 1, sender.User.UserId, sender.User.Name, sender.User.Avatar, sender.User.SkinId, sender.Stars, null));
    }

    public void Display(LightingGameSummaryRes sum)
    {
        (summaryRes, receiver) = (sum, null);
        dicSenderCache.Clear();
        sendPlayerView.Node.SetActive(false);
        btn_back.Node.SetActive(false);
        Refresh();
    }

    public override bool GoBack()
    {
        Return();
        return true;
    }

    void Return()
    {
        if (receiver == null)
        {
            OnCloseBtnDown();
            return;
        }
        receiver = null;
        Refresh();
    }

    /// <summary>They come all at once, when they are known.</summary>
    void ShowSenders(LightingGameSupportUserModel user)
    {
        var game = summaryRes;
        if (dicSenderCache.ContainsKey(user.Uid))
            Turn();
        else
            RoomLogic.Inst.RequestLightingGameDetail(user.Uid, game.gameUuid, (_, reply) =>
            {
                if (IsDestroyed || reply == null || game != summaryRes)
                    return;
                dicSenderCache.TryAdd(reply.UserId, reply);
                if (receiver == null)
                    Turn();
            });

        void Turn()
        {
            receiver = user;
            Refresh();
        }
    }

    void Refresh()
    {
        title.Content = receiver == null ? TextFormat.Fill(LocalizationManager.GetLocalizationData("star_note1"), summaryRes.Round)
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("star_note2"), KestroHelper.OptimizeName(receiver.Name, 16));
        WindowMotion.Show(btn_back.Node, receiver != null);
        WindowMotion.Show(receiveStarGiftView.Node, receiver == null);
        WindowMotion.Show(sendPlayerView.Node, receiver != null);
        if (receiver == null)
            receiveStarGiftView.Refresh(fromTop: true);
        else
            sendPlayerView.Refresh(fromTop: true);
    }
}

/// <summary>Somebody and his stars.</summary>
public sealed class StarGiftIItem : Component
{
    [Bind] readonly RankMark rank = null!;
    [Bind] readonly Button btn_head = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText text_name = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly Button btn_details = null!;

    /// <param name="details">Null where there are none.</param>
    public void Show(int place, int player, string? name, string? face, int frame, int stars, Action? details)
    {
        rank.Show(place);
        head.Show(player, face, frame);
        btn_head.AddClick(() => MicOperateHelper.PlayerCard(RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(player)
            ?? new ClientUserTinyModel(new UserTinyModel { Userid = player, Name = name, headPhoto = face, headStyle = frame }).ToClientUserModel(), PermissionHelper.KickPermission.Sofa), true);
        text_name.OptimizeName(name ?? "", 16, maxWidth: 400);
        text_num.Content = stars.ToString("N0", CultureInfo.InvariantCulture);
        btn_details.Node.SetActive(details != null);
        btn_details.AddClick(details ?? (static () => { }), true);
    }
}
