using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>How riches and royal coins came and went.</summary>
public sealed class UIRoyalHistory : PopupUIBase
{
    [Bind] readonly TabGroup tabs = null!;
    [Bind] readonly Node wealthRoot = null!;
    [Bind] readonly Node exchangeRoot = null!;
    [Bind] readonly List loopView = null!;
    [Bind] readonly List loopView2 = null!;

    AccountNobleRecordResultModel? history;
    List<AccountNobleCurrencyRecordModel> exchangeRecordList = [];

    protected override void InitComponent()
    {
        loopView.Rows(() => history == null ? null : history.recordModels ?? [], static record => record,
            (RoyalHistoryItem row, AccountNobleRecordModel record) => row.UpdateInfo(record, history!.changeTypeModels ?? []));
        loopView2.Rows(() => exchangeRecordList, static record => record, static (RoyalCoinHistoryItem row, AccountNobleCurrencyRecordModel record) => row.UpdateInfo(record));
        tabs.OnValueChanged.Add(_ => ShowTab());
    }

    protected override void RegisterEvents()
    {
        Hear<AccountNobleRecordResultModel?>(VornaSwaggerProtocal.AccountNobleRecord, ShowRiches);
        Hear<List<AccountNobleCurrencyRecordModel>?>(VornaSwaggerProtocal.NobleCurrencyRecord, ShowCoins);
    }

    protected override void Ask()
    {
        StoreLogic.Inst.RequestRoyalHistory(false);
        NobleExchangeStoreLogic.Inst.NobleCurrencyRecord();
    }

    protected override void UpdateInfo()
    {
        tabs.index = 0;
        ShowTab();
        ShowRiches(StoreLogic.Inst.RoyalHistory);
        loopView.MoveTo(0);
        loopView2.MoveTo(0);
    }

    void ShowTab()
    {
        wealthRoot.SetActive(tabs.index == 0);
        exchangeRoot.SetActive(tabs.index != 0);
    }

    void ShowRiches(AccountNobleRecordResultModel? reply)
    {
        history = reply;
        loopView.Refresh();
    }

    void ShowCoins(List<AccountNobleCurrencyRecordModel>? reply)
    {
        exchangeRecordList = reply ?? [];
        loopView2.Refresh();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}

/// <summary>Something that made the player richer, or a new month.</summary>
public sealed class RoyalHistoryItem : Component
{
    [Bind] readonly Text txtTime = null!;
    [Bind] readonly Text txtAction = null!;
    [Bind] readonly Text txtValue = null!;

    public void UpdateInfo(AccountNobleRecordModel record, List<NobleChangeTypeModel> types)
    {
        txtTime.Content = RecordText.Time(record.createTimeSpan);
        txtAction.Content = RecordText.In(types.Find(type => type.changeType == record.changeType)?.languageModels);
        RecordText.Show(txtValue, record.changeNum);
    }
}

/// <summary>Royal coins that came or went.</summary>
public sealed class RoyalCoinHistoryItem : Component
{
    [Bind] readonly Text txt_time = null!;
    [Bind] readonly Text txt_action = null!;
    [Bind] readonly Text text_num = null!;

    public void UpdateInfo(AccountNobleCurrencyRecordModel record)
    {
        txt_time.Content = RecordText.Time(record.tradeTimeSpan);
        txt_action.Content = RecordText.In(record.languageTypeList);
        RecordText.Show(text_num, record.count);
    }
}

static class RecordText
{
    public static string Time(long seconds) => TimeHelper.ToLocalDateTime(seconds, true).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);

    public static string In(List<NobleChangeTypeLanguageModel>? texts) => texts?.Find(static text => text.languageId == LocalizationManager.LanguageId)?.content ?? "";

    /// <summary>Green for what came, red for what went.</summary>
    public static void Show(Text text, long change)
    {
        text.Content = change.ToString("+#,0;−#,0;0", CultureInfo.CurrentCulture);
        text.Color = StyleSheet.Colour(change < 0 ? "coral-deep" : "leaf-deep");
    }
}
