using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The free surprise of the day, which greets whoever comes. Left alone it stays on its shelf.</summary>
public sealed class UISurprise : PopupUIBase, IOpensWith<AccountShopGiftPackModel>
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Text about = null!;
    [Bind] readonly Button open = null!;
    [Bind] readonly Button btn_open = null!;

    AccountShopGiftPackModel? pack;

    protected override void InitComponent()
    {
        Bind(open, Open);
        Bind(btn_open, Open);
    }

    public void Display(AccountShopGiftPackModel surprise)
    {
        pack = surprise;
        title.Content = pack.languageConfig?.Find(static name => name.languageId == LanguageManager.Inst.LangID)?.title ?? "";
        about.Content = pack.rewardTitle ?? "";
    }

    protected override void BeforeClose() => OffersOfTheDay.SeeSurprise();

    void Open()
    {
        CloseUIForm();
        if (pack != null)
            StoreLogic.Inst.RequestDailyDraw(pack.configId);
    }
}
