using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The owner says what it costs to become a member. The room shows the fee once the server has taken it.</summary>
public sealed class UICREnterFee : PopupUIBase
{
    const int Highest = 1000;

    [Bind("Input")] readonly InputField m_input = null!;
    [Bind("btn_save")] readonly Button m_save = null!;

    int defaultFee, currentFee;

    protected override void InitComponent()
    {
        m_input.onChanged.Add(OnChange);
        Bind(m_save, Save);
        m_input.SubmitWith(m_save);
    }

    protected override void UpdateInfo()
    {
        defaultFee = currentFee = RoomLogic.Inst.LogicData.webRoomInfo.Value?.GetDues() ?? 0;
        m_input.SetWithoutEvent($"{defaultFee}");
        m_save.Interactable = false;
        m_input.Focus();
    }

    void OnChange(string text)
    {
        if (text.Length == 0)
        {
            m_save.Interactable = false;
            return;
        }
        currentFee = long.TryParse(text, CultureInfo.InvariantCulture, out var typed) ? (int)Math.Clamp(typed, 0, Highest) : 0;
        m_input.SetWithoutEvent($"{currentFee}");
        m_save.Interactable = currentFee != defaultFee;
    }

    void Save()
    {
        m_save.Interactable = false;
        RoomLogic.RequestChangeRoomDues(currentFee);
        CloseUIForm();
    }
}
