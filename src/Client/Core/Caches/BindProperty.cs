using Vorna.Engine;

namespace Vorna;

/// <summary>A value that tells of its changes, always on the main thread. Other threads may set it.</summary>
public sealed class BindProperty<T> : IEvent<BindProperty<T>.ValueChangedHandler>
{
    T? _value;

    public delegate void ValueChangedHandler(T? value);

    public ValueChangedHandler? OnValueChanged;

    public T? Value
    {
        get => _value;
        set
        {
            if (!EqualityComparer<T>.Default.Equals(_value, value))
                ForceValue = value;
        }
    }

    /// <summary>Tells also of an equal value.</summary>
    public T? ForceValue
    {
        set
        {
            _value = value;
            ForceUpdate();
        }
    }

    public T? SilentValue
    {
        set => _value = value;
    }

    public void ForceUpdate()
    {
        var value = _value;
        Loom.QueueOnMainThread(() => OnValueChanged?.Invoke(value));
    }

    public void AddListener(ValueChangedHandler? handler) => OnValueChanged += handler;

    public void RemoveListener(ValueChangedHandler? handler) => OnValueChanged -= handler;

    public void HasValue(Action<T>? callback)
    {
        if (_value != null)
            callback?.Invoke(_value);
    }
}
