namespace Vorna.Engine;

/// <summary>Named states of motion that the template describes; parameters switch between them.</summary>
public class Animator : Component
{
    [Bind] float speed = 1;

    public float Speed { get => speed; set => speed = value; }

    public string State { get; private set; } = "";

    /// <summary>A mark in a clip was passed; gives its name.</summary>
    public Listeners<string> onEvent { get; } = new();

    public bool HasState(string name) => false;

    /// <summary>Plays a state from its start.</summary>
    public void Play(string state) => State = state;

    public void SetBool(string name, bool value)
    {
    }

    public bool GetBool(string name) => false;

    public void SetInteger(string name, int value)
    {
    }

    public int GetInteger(string name) => 0;

    public void SetTrigger(string name)
    {
    }

    public void ResetTrigger(string name)
    {
    }
}
