using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// An entry of the events' tab. An event has its own look in Blueprints/UI/Plaza/UIEvent, in a template named after its type; that and a line in the server's
/// assets/Events/events.json are all that it needs.
/// </summary>
public abstract class EventItem : BaseBehaviour
{
    protected int m_actType, m_actId;

    /// <summary>Whether there is something behind it. What isn't built yet is left out.</summary>
    public virtual bool IsThere => true;

    public virtual void SetInfo(ActivityDetailInfoModel record) => (m_actType, m_actId) = (record.type, record.id);

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnClickEvent);

    protected abstract void OnClickEvent();

    protected static void JumpToMain(MainType mainType) => UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, mainType);
}

/// <summary>An entry with the usual look: a line below its name, and at its end how things stand.</summary>
public abstract class EventEntry : EventItem
{
    [Bind] protected readonly Text about = null!;
    [Bind] protected readonly Node collect = null!;
    [Bind] protected readonly Node state = null!;
    [Bind("state/text")] protected readonly Text stateText = null!;

    float sinceShown;

    protected ActivityDetailInfoModel? Model { get; private set; }

    /// <summary>How long the event is still there; nothing for one that stays.</summary>
    protected string TimeLeft => Model?.endTimeSpan - TimeHelper.ServerSeconds is > 0 and < 90 * 86_400 and long left ? TimeHelper.TimeBackwardOld(left, useLessOne: true, zeroText: "0") : "";

    public override void SetInfo(ActivityDetailInfoModel record)
    {
        base.SetInfo(record);
        Model = record;
        Show();
    }

    /// <summary>Shows how things stand now.</summary>
    protected virtual void Show()
    {
    }

    /// <summary>Only times change by themselves.</summary>
    protected override void OnUpdate()
    {
        if (!state.ActiveSelf || HallData.Inst.mainTab != MainType.EVENTS || (sinceShown += (float)Clock.FrameTime) < 1)
            return;
        sinceShown = 0;
        Show();
    }

    /// <summary>Something can be collected, or it says how things stand, or neither.</summary>
    protected void ShowState(bool canCollect, string text = "")
    {
        stateText.Content = text;
        collect.SetActive(canCollect && collect.ActiveSelf);
        state.SetActive(!canCollect && text.Length > 0 && state.ActiveSelf);
        if (canCollect || text.Length > 0)
            WindowMotion.Show(canCollect ? collect : state, true);
    }

    protected void Say(string key, params object[] words)
    {
        var before = about.Content;
        about.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(key), words);
        if (about.Content != before)
            WindowMotion.Fade(about.Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
    }

    /// <summary>What is over says so, and nothing opens.</summary>
    protected bool IsOpen()
    {
        var isOpen = Model != null && TimeHelper.IsTimeValid(Model.startTimeSpan, Model.endTimeSpan, false);
        if (!isOpen)
            UIManager.Inst.ToastByID("ids_toast_activity_expired", ToastDelayType.ShortDelay);
        return isOpen;
    }
}
