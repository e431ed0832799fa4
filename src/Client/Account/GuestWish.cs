namespace Vorna;

/// <summary>What a guest wanted to do when he was asked to link his account. It goes on as soon as he has done so.</summary>
public sealed class GuestWish : SingletonTemplate<GuestWish>
{
    /// <summary>Texts that say what a linked account is needed for.</summary>
    public const string Anything = "ids_ui_vistorbuy", ToGive = "ids_ui_link_to_give", ToWrite = "ids_ui_link_to_write", ToBuy = "ids_ui_link_to_buy", ToJoin = "ids_ui_link_to_join";

    Action? wish;

    protected override void Init()
    {
        EventManager.Inst.OnAccountBind += GoOn;
        EventManager.Inst.OnSwitchAccount += Forget;
    }

    public void AskToLink(string reason, Action? wish = null)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFaceBookLogin, reason);
        this.wish = wish;
    }

    void GoOn()
    {
        if (wish is { } wanted)
            RoutineManager.WaitForSeconds(1, wanted);
        Forget();
    }

    /// <summary>The guest stays one.</summary>
    public void Forget() => wish = null;
}
