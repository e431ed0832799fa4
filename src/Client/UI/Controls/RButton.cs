using Vorna.Engine;

namespace Vorna;

/// <summary>Tells its buttons which of them was clicked.</summary>
public sealed class ButtonGroup : Component
{
    public Listeners<Node> HighLightOffEvent { get; } = new();

    public void Notify(Node sender) => HighLightOffEvent.Invoke(sender);
}

/// <summary>A button of the chat rooms; in a group it knows when another one is chosen.</summary>
public sealed class RButton : CheckedButton
{
    [Bind] bool needCheckRoomNet;
    [Bind] ButtonGroup? m_group = null;

    bool m_isClicked;

    /// <summary>Another button of the group was clicked.</summary>
    public Action? otherClick { get; set; }

    protected override void OnCreated() => m_group?.HighLightOffEvent.Add(OtherClicked);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_group?.HighLightOffEvent.Remove(OtherClicked);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_isClicked = false;
    }

    protected override void Accept()
    {
        if (needCheckRoomNet && !RoomNet.Inst.Authed)
        {
            UIManager.Inst.ToastByID("ids_toast_noNetError");
            RoomNet.Inst.StartConnect();
            return;
        }
        if (!m_isClicked)
        {
            m_isClicked = true;
            m_group?.Notify(Node);
        }
        Click();
    }

    public void OtherClicked(Node sender)
    {
        if (sender == Node)
            return;
        m_isClicked = false;
        otherClick?.Invoke();
    }
}
