using System.Globalization;
using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>Who has won most today, and how they will share the prizes.</summary>
public sealed class UISlotMachineRank : BasePauseSlotPopup
{
    const float TipTime = 3;

    [Bind("Top/btnRule")] readonly Button btnRule = null!;
    [Bind("pool/txtPoolNum")] readonly Text txtPoolNum = null!;
    [Bind("time/txtUpdateTime")] readonly Text txtUpdateTime = null!;
    [Bind("list/view")] readonly ScrollView loopView = null!;
    [Bind("list/view/rows")] readonly Node rows = null!;
    [Bind("list/goEmpty")] readonly Node goEmpty = null!;
    [Bind("own/row")] readonly SlotMachineRankItem myRankItem = null!;
    [Bind] readonly Node goTips = null!;
    [Bind("goTips/text")] readonly Text txtTips = null!;

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    protected override void InitComponent() => Bind(btnRule, OnClickRule);

    protected override void RegisterEvents()
    {
        Hear<SlotGameShowRankRes?>(Pck.RECREATIONSlotRank, _ => OnLoadData());
        Hear<EnterSlotGameRes?>(Pck.RECREATIONSlotEnter, _ => AskAgain());
    }

    protected override void Ask() => SlotMachineLogic.RequestRankInfo();

    protected override void UpdateInfo()
    {
        base.UpdateInfo();
        goTips.SetActive(false);
        loopView.VerticalPosition = 1;
        txtTips.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_gambling_rank_tips"), Period);
        OnLoadData();
    }

    /// <summary>From when to when a day of the game lasts, by the player's clock.</summary>
    static string Period
    {
        get
        {
            var change = TimeHelper.OwnDateTime(TimeHelper.Today.Start.ToUnixTimeSeconds(), "HH:mm");
            return TimeHelper.Range(change, change);
        }
    }

    void OnLoadData()
    {
        var board = Data.PoolRank?.Board;
        var users = board?.Users ?? [];
        WindowMotion.Show(loopView.Node, users.Count > 0);
        goEmpty.SetActive(board != null && users.Count == 0);
        rows.ShowRows(users, static (row, user) => row.GetComponent<SlotMachineRankItem>()!.Load(user, isMe: false, 0));
        txtPoolNum.Content = board?.rankPool.ToString("N0", CultureInfo.InvariantCulture) ?? "";
        myRankItem.Load(users.Find(static user => user.GetIdx() == PlayerData.Inst.id), isMe: true, board?.Total);
        txtUpdateTime.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_rank_update_time"), TimeHelper.DateWithTime((board?.updatedAt ?? TimeHelper.ServerSeconds) * 1000));
    }

    void OnClickRule() => WindowMotion.ShowFor(TipTime, goTips);
}
