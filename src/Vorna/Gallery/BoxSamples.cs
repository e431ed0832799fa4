using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Questions, news and waiting, each behind a button; or one of them at once.</summary>
public sealed class BoxSamples : Component
{
    [Bind] readonly string open = "";

    static readonly Dictionary<string, Action> samples = new()
    {
        ["question"] = () => Ask(UIDataMgr.UIMsgBoxStyle2, new MsgBoxInfo { TextTitle = "one_moment", MsgValueFrom = MsgValueFrom.Toast, TextValue = "leave_game_punish", Params = ["02:05"] }),
        ["note"] = () => Ask(UIDataMgr.UIMsgBox, new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.None, TextValue = "Omar is already in another game." }),
        ["not again"] = () => Ask(UIDataMgr.UIMsgBox, new MsgBoxInfo { MsgValueFrom = MsgValueFrom.None, TextValue = "Send Sara a rose for 100 coins?", FunckNotPromp = _ => { } }),
        ["price"] = () => UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.None, "name_once", null, null, "confirm", "cancel", "gotit", SelectMoneyType.DIAMOND, "50"),
        ["countdown"] = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = "Still there?", content = "The table is waiting for you.", countdown_yes = "im_here", countdown = 5 }),
        ["film"] = () => Ask(UIDataMgr.UIAdMsgBox, new AdMsgBoxInfo
        {
            TextTitle = "your_chest",
            MsgValueFrom = MsgValueFrom.None,
            TextValue = "Watch a short film and get two chests.",
            OKValueFrom = MsgValueFrom.None,
            CancelValueFrom = MsgValueFrom.None,
            TextOK = "Double",
            TextCancel = "One",
            RightSprite = Pictures.Load("Textures/Emoji/film"),
        }),
        ["no network"] = () => UIManager.Inst.ReconnectBox(null, null),
        ["lack of coins"] = () => UIManager.Inst.AskToStore(MoneyType.GOLD),
        ["one by one"] = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObjectOneByOne, new UIGetObjectData { btnNameCancel = "cancel", items = [.. new[] { "rocket", "cake" }.Select(picture => new GetObjectItem { url = $"Textures/Emoji/{picture}" })] }),
        ["loading"] = () => UIManager.Inst.ShowBigLoading(10),
        ["reconnect"] = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.ReconnectMode, 27, null, false, null)),
        ["closable"] = () => UIManager.Inst.ShowUIForms(UIDataMgr.UILoadingClose, new UILoadingCloseData(2, null)),
        ["pointing"] = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAnchoredToast, new AnchoredToast { text = "Opens at level 5", anchored = new Vector2(-430, 500), size = new Vector2(100, 100), Duration = 5 }),
        ["tip"] = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIActiveTips, new ActiveTipsData { title = "Effects", setActiveName = "EffectDisplay" }),
        ["news"] = () => UIManager.Inst.ShowSystemNotice("Tonight at eight all tables pay double.", LanguageManager.Inst.LangID),
        ["top notice"] = () => UIManager.Inst.ShowTopNotice(new TopNoticeData { message = "Omar threw a bomb at your car" }),
        ["toast"] = () => UIManager.Inst.MakeToast("Sara sent you a rose 🌹 and 100 coins 🎉", ToastDelayType.LongDelay),
    };

    static void Ask(UIData<MsgBoxInfo> window, MsgBoxInfo question) => UIManager.Inst.ShowUIForms(window, question);

    protected override void OnCreated()
    {
        if (Scene.Find("GameMain") == null)
            _ = new Node("GameMain", Scene.Current.Root);
        if (samples.TryGetValue(open, out var show))
        {
            show();
            return;
        }
        foreach (var (name, sample) in samples)
        {
            var button = Templates.Create("Blueprints/Widgets/TextButton", Node)!;
            button.GetComponent<Image>()!.Style = "btn lagoon";
            button.Size = new Vector2(480, 120);
            button.FindBelow("Text")!.GetComponent<Text>()!.Content = name;
            button.GetComponent<Button>()!.onClick.Add(sample);
        }
    }
}
