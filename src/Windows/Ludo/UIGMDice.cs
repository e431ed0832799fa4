using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>For developers: the numbers of the next throws. The server obeys only when it was started for it.</summary>
public sealed class UIGMDice : FixedUIBase
{
    const int Faces = 6;

    int leftNumber = 1, rightNumber = 1;

    public override void SetBasicInfo()
    {
        base.SetBasicInfo();
        CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);
        IsStatic = true;
    }

    protected override void InitComponent()
    {
        BindRow("0", leftNumber, number => leftNumber = number, () => leftNumber);
        BindRow("1", rightNumber, number => rightNumber = number, () => rightNumber);
    }

    void BindRow(string row, int first, Action<int> set, Func<int> get)
    {
        for (var face = 1; face <= Faces; face++)
        {
            var number = face;
            var toggle = m_panel.Find($"{row}/{face}")!.GetComponent<Toggle>()!;
            toggle.SetWithoutEvent(face == first);
            toggle.onChanged.Add(isOn =>
            {
                if (isOn)
                    set(number);
                else if (get() == number)
                    set(0);
                RequestUpdateGMThrow();
            });
        }
    }

    protected override void RegisterEvents() => Hear<QuickEnterRoomResponse>(EventEnum.PelmarQuickStart, _ => RequestUpdateGMThrow());

    protected override void UpdateInfo() => RequestUpdateGMThrow();

    /// <summary>Several changes in one frame are sent once.</summary>
    void RequestUpdateGMThrow() => After(0, Send);

    void Send() => GameNet.Inst.SendMsg(Command.GameGmThrow, new GameGMThrowRequest { firstNum = leftNumber, secondNum = rightNumber });

    protected override void OnCloseBtnDown()
    {
        leftNumber = rightNumber = 0;
        Send();
        base.OnCloseBtnDown();
    }
}
