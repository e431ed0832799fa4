using Vorna.Engine;

namespace Game.Hall;

/// <summary>Asks for a rating at a good moment.</summary>
public sealed class GameFeedbackMgr : Component
{
    public void Init()
    {
    }

    public void Uninit()
    {
    }

    public void Show()
    {
    }
}
