using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Things to collect during an event.</summary>
public sealed class ActPropsCtrl : Component
{
    public void BeforeClose()
    {
    }
}

/// <summary>Captures in a row.</summary>
public sealed class ComboCtrl : Component
{
    public void ShowCombo(int num)
    {
    }
}
