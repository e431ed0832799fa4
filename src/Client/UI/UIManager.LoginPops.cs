namespace Vorna;

/// <summary>The order of what pops up after a login.</summary>
public enum PopIndex
{
    LoginInOther = 0,
    InviteNewPlayer = 6,
    LvUp = 9,
    TaskGuide = 11,
    FbBind = 12,
    EventPass = 16,
    H5Act = 17,
    HallLinkPack = 24,
}

// What opens by itself after a login, one window after another.
public sealed partial class UIManager
{
    public void AddLoginPopList(UIData data, PopIndex popType, object? arg = null, Action? act = null, bool checkRepeat = false, Func<bool>? canShow = null)
    {
    }

    public void ClearPopSequence()
    {
    }

    public void HideTopNotice()
    {
    }

    public void RemoveFreeGoldPop()
    {
    }

    public void ShowSystemNotice(string text, int language)
    {
    }

    public void WaitShowUpdate(int level)
    {
    }

    public void RemovePopSequence(Predicate<UIPopSession> isMeant)
    {
    }
}
