using Vorna.Engine;

namespace Vorna;

/// <summary>A value from the servers that knows when to ask for it again.</summary>
public class TimelyData<T>
{
    protected T? bindValue;

    GameDay day;

    /// <summary>When the value was set, or last asked for; 0 for never.</summary>
    public double UpdateTime { get; protected set; }

    /// <summary>Seconds until the value is old.</summary>
    public virtual int RequestRate => 60;

    /// <summary>Seconds between two requests.</summary>
    public virtual int MinRequestRate => 1;

    public virtual T? Value
    {
        get => bindValue;
        set
        {
            bindValue = value;
            TimePick();
        }
    }

    /// <summary>With a new day much begins and ends, however young the value is.</summary>
    public bool Expired => UpdateTime == 0 || Age > RequestRate || TimeHelper.Today != day;

    public bool RequestPrevent => UpdateTime > 0 && Age <= MinRequestRate;

    double Age => Clock.RealTime - UpdateTime;

    /// <summary>Whether to ask the server now. Who gets a yes is expected to ask: the next answer is no.</summary>
    public bool NeedUpdate
    {
        get
        {
            if (RequestPrevent || (Value != null && !Expired))
                return false;
            TimePick();
            return true;
        }
    }

    protected void TimePick() => (UpdateTime, day) = (Clock.RealTime, TimeHelper.Today);

    public void ClearTimePick() => UpdateTime = 0;
}

/// <summary>One that belongs to the player for whom it was set; for any other it is not there.</summary>
public class IUserData<T> : TimelyData<T> where T : class, new()
{
    int bindUserId;

    public override T? Value
    {
        get
        {
            if (bindUserId != PlayerData.Inst.id)
                bindValue = null;
            return bindValue;
        }
        set
        {
            bindValue = value;
            bindUserId = PlayerData.Inst.id;
            TimePick();
        }
    }

    /// <summary>Makes sure that there is a value.</summary>
    public T New() => Value ??= new T();

    public void SafeSet(Action<T>? set)
    {
        var value = New();
        set?.Invoke(value);
    }
}
