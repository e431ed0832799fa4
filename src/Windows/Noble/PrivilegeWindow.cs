using Vorna.Engine;

namespace Vorna;

/// <summary>Rights in a row, and below them the server's page of the one that is chosen. It is opened with a right and a level.</summary>
/// <typeparam name="T">How the feature names a right.</typeparam>
public abstract class PrivilegeWindow<T> : PopupUIBase, IOpensWith<(int type, int level)>
{
    [Bind] readonly Text heading = null!;
    [Bind] readonly Text txtSubTitle = null!;
    [Bind] readonly ScrollView scrollVew = null!;
    [Bind] readonly Node rtTabRoot = null!;
    [Bind] readonly WebView m_web = null!;

    readonly List<PrivilegeTabItem> _tabs = [];
    int _selectIdx;

    protected abstract IReadOnlyList<T> RightsOf(int level);

    protected abstract int NumberOf(T right);

    protected abstract string IconOf(T right, int level);

    protected abstract string NameOf(T right);

    protected abstract string HeadingOf(int level);

    protected abstract string GetURL(int type, int language, int level);

    public void Display((int type, int level) arg)
    {
        var (type, level) = arg;
        var rights = RightsOf(level);
        _tabs.Clear();
        heading.Content = HeadingOf(level);
        rtTabRoot.ShowRows(rights, (row, right) =>
        {
            var tab = row.GetComponent<PrivilegeTabItem>()!;
            var place = _tabs.Count;
            tab.Load(IconOf(right, level), NumberOf(right) == type, () => SelectOne(place, right, level));
            _tabs.Add(tab);
        });
        _selectIdx = 0;
        foreach (var (place, right) in rights.Index())
            if (NumberOf(right) == type)
                SelectOne(place, right, level);
        // Its tab is in view from the first on.
        LayoutRebuilder.Now(rtTabRoot);
        if (_tabs.Count > 1)
            scrollVew.HorizontalPosition = (float)_selectIdx / (_tabs.Count - 1);
    }

    void SelectOne(int idx, T right, int level)
    {
        if (idx >= _tabs.Count)
            return;
        _tabs[_selectIdx].Select(false);
        _selectIdx = idx;
        _tabs[idx].Select(true);
        txtSubTitle.Content = NameOf(right);
        if (GetURL(NumberOf(right), LocalizationManager.LanguageId, level) is { Length: > 0 } address)
            m_web.Load(address);
        else
            m_web.Stop();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}

/// <summary>One of the rights in the row.</summary>
public sealed class PrivilegeTabItem : Component
{
    [Bind] readonly Node goHighLight = null!;
    [Bind] readonly Node goCheck = null!;
    [Bind] readonly Image imgTab = null!;

    /// <param name="isCheck">The window was opened for it.</param>
    public void Load(string icon, bool isCheck, Action choose)
    {
        RelationPicture.Show(imgTab, icon);
        goCheck.SetActive(isCheck);
        Select(false);
        GetComponent<Button>().AddClick(choose, true);
    }

    public void Select(bool isSelected) => goHighLight.SetActive(isSelected);
}
