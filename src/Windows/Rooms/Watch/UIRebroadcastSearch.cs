using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Asks for the number of a player whose game is to be shown.</summary>
public sealed class UIRebroadcastSearch : PopupUIBase, IOpensWith<UIData?>
{
    [Bind] readonly InputField inputField = null!;
    [Bind] readonly Button btn_search = null!;

    /// <summary>The window to which the player goes back.</summary>
    UIData? openSource;

    protected override void InitComponent()
    {
        Bind(btn_search, Search);
        inputField.onChanged.Add(text => btn_search.Interactable = text.Length > 0);
        inputField.onSubmit.Add(_ => Search());
    }

    public void Display(UIData? source)
    {
        openSource = source;
        btn_search.Interactable = inputField.Content.Length > 0;
        inputField.Focus();
    }

    void Search()
    {
        if (!RebroadcastLogic.Check() || inputField.Content.Length == 0)
            return;
        if (long.TryParse(inputField.Content, NumberStyles.None, CultureInfo.InvariantCulture, out var id))
            RoomLogic.RequestSearchGameLive(this, id);
        else
            UIHelper.Toast("user_not_exist");
    }

    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        if (openSource != null)
            UIManager.Inst.ShowUIForms(openSource);
    }
}
