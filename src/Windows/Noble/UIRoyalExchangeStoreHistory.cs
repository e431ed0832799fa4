using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the player has got for royal coins.</summary>
public sealed class UIRoyalExchangeStoreHistory : PopupUIBase
{
    [Bind] readonly List list = null!;

    List<AccountNobleExchangeRecordModel> records = [];

    protected override void InitComponent() => list.Rows(() => records, static record => record, static (ListItem row, AccountNobleExchangeRecordModel record) =>
    {
        row.Node.FindBelow("text_num")!.GetComponent<Text>()!.Content = AmountOf(record);
        row.Node.FindBelow("icon")!.GetComponent<Image>()!.LoadUrl(record.itemUrl);
        row.Node.FindBelow("txt_time")!.GetComponent<Text>()!.Content = RecordText.Time(record.exchangeTime);
        row.Node.FindBelow("txt_cost")!.GetComponent<Text>()!.Content = record.price.ToString("−#,0", CultureInfo.InvariantCulture);
    });

    protected override void RegisterEvents() => Hear<List<AccountNobleExchangeRecordModel>?>(VornaSwaggerProtocal.NobleExchangeRecord, Show);

    protected override void UpdateInfo() => NobleExchangeStoreLogic.Inst.NobleExchangeRecord();

    void Show(List<AccountNobleExchangeRecordModel>? reply)
    {
        records = reply ?? [];
        list.Refresh(fromTop: true);
    }

    /// <summary>For how long something was lent is only known of the shelf.</summary>
    static string AmountOf(AccountNobleExchangeRecordModel record) =>
        NobleExchangeStoreLogic.Inst.Items.Find(item => item.linkGoodsId == record.itemId && item.itemType == record.itemType) is { Days: > 0 } lent ? lent.Amount : $"×{record.itemCount}";

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
