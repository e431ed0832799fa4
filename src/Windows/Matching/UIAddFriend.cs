using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Takes a number: to befriend a player, or to join a table or a team.</summary>
public sealed class UIAddFriend : PopupUIBase, IOpensWith<AddFriendData>
{
    const int ShortestNumber = 4, ClassicTeam = 1;

    [Bind("Title")] readonly Text m_title = null!;
    [Bind("sub")] readonly Text m_subTitle = null!;
    [Bind("InputField")] readonly InputField m_input = null!;
    [Bind("Button")] readonly Button m_btn = null!;
    [Bind("Button/Text")] readonly Text m_confrimTxt = null!;

    UseType m_useType;
    Action<long>? m_confrim;
    string sent = "";

    protected override void InitComponent()
    {
        Bind(m_input, _ => Offer());
        Bind(m_btn, OnConfirm);
        m_input.SubmitWith(m_btn);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.AddFriendErroy, AllowAgain);
        Hear(EventManager.Inst.JoinGame, CloseUIForm);
        Hear(HallNet.Inst.OnReconnectEvent, Offer);
        Hear(AddFriendOP.REQUEST_SEND, MakeRoom);
    }

    public void Display(AddFriendData arg)
    {
        SetType(arg);
        m_input.Focus();
    }

    protected override void UpdateInfo() => ClearID();

    void SetType(AddFriendData data)
    {
        (m_useType, m_confrim) = (data.useType, data.confrim);
        (m_title.Key, m_subTitle.Key, m_confrimTxt.Key) = m_useType switch
        {
            UseType.Friend => ("ids_ui_add friends", "enterId", "ids_ui_send"),
            UseType.Team => ("ids_ui_19", "ids_ui_21", "ids_ui_19"),
            _ => ("ids_ui_searchroom", "ids_ui_enterroomid", "ids_ui_search"),
        };
    }

    void ClearID()
    {
        m_input.SetWithoutEvent("");
        m_btn.Interactable = false;
    }

    /// <summary>For the next number, unless he is writing it already.</summary>
    void MakeRoom()
    {
        if (m_input.Content == sent)
            ClearID();
    }

    void Offer() => m_btn.Interactable = m_input.Content.Length >= ShortestNumber;

    /// <summary>A wrong number stays, to be put right.</summary>
    void AllowAgain()
    {
        Offer();
        m_input.Focus();
    }

    void OnConfirm()
    {
        var text = m_input.Content;
        if (!m_btn.Interactable || !MatchLogic.IsHallThere())
            return;
        m_btn.Interactable = false;
        sent = text;
        var isNumber = long.TryParse(text, CultureInfo.InvariantCulture, out var number);
        if (m_useType == UseType.Team)
        {
            MatchLogic.Inst.JoinTeam(PlayerData.Inst.id, text, GameType.Normal, ClassicTeam);
        }
        else if (isNumber && m_useType == UseType.Friend)
        {
            if (number == PlayerData.Inst.m_prettyID)
            {
                UIManager.Inst.ToastByID("ids_toast_unableadd");
                ClearID();
                return;
            }
            HallNet.Inst.SendAddFriendMsgRequest(number);
        }
        else if (isNumber && m_useType == UseType.Room)
        {
            HallNet.Inst.OnJoinGameRequest(number);
        }
        if (isNumber)
            m_confrim?.Invoke(number);
    }
}
