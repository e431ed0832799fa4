using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who was found, and what he plays. The room can follow him.</summary>
public sealed class UIRebroadcastSearchResult : PopupUIBase, IOpensWith<RespSearchGameLive>
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText userName = null!;
    [Bind] readonly Text text_id = null!;
    [Bind] readonly Text text_gameMode = null!;
    [Bind] readonly Button btn_confirm = null!;

    RespSearchGameLive? gameLive;

    protected override void InitComponent() => Bind(btn_confirm, Confirm);

    public void Display(RespSearchGameLive found)
    {
        gameLive = found;
        userName.OptimizeName(found.Nickname, 20, maxWidth: 700);
        text_id.Content = $"ID {found.PrettyId}";
        text_gameMode.Content = found.Live
            ? $"{LocalizationManager.GetLocalizationData("broadcast_type2")}: {LocalizationHelper.GameLiveType(found.GameMode)}"
            : LocalizationManager.GetLocalizationData("broadcast_not_playing");
        head.Show((int)found.UserId, found.Avatar);
    }

    void Confirm()
    {
        if (gameLive == null || !RebroadcastLogic.Check())
            return;
        if (!gameLive.Live)
            UIHelper.Toast("broadcast_failed_3");
        else if (gameLive.GameId == RebroadcastLogic.Inst.LogicData.gameId)
            UIHelper.Toast("broadcast_failed_1");
        else
            RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveBegin, gameLive.GameId, gameLive.UserId, btn_confirm.AwaitAnswer());
    }

    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSearch, null);
    }
}
