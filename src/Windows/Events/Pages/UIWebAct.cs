using System.Globalization;

namespace Vorna;

/// <summary>The page of an event. It is opened with its address, which may have words for the page already.</summary>
public sealed class UIWebAct : BaseH5Popup, IOpensWith<string>
{
    public void Display(string address) =>
        Load(string.Create(CultureInfo.InvariantCulture, $"{address}{(address.Contains('?') ? '&' : '?')}lang={LanguageManager.Inst.LangID}&timestamp={TimeHelper.ServerSeconds}"));

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.H5PaySuccess, isFirst => Bridge.TellPaid(true, isFirst));
        Hear(EventManager.Inst.PayFail, () => Bridge.TellPaid(false, false));
        Hear(EventEnum.IapUpdate, () => Bridge.Answer("priceCompleted"));
    }

    /// <summary>Whatever was won or bought there is seen at once.</summary>
    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        HallNet.Inst.SendFlushCurrency();
        SkinLogic.Inst.SendSkinRequest();
        ActivityLogic.Inst.RequestEventActivitys(true);
    }
}
