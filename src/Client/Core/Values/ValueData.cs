using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace NetDataParse;

/// <summary>One value of a model. An answer with something of another kind sets it back to what it was at first.</summary>
public abstract class ValueData<T>(T first) : BaseData
{
    readonly T m_defaultValue = first;

    /// <summary>Hears the old and the new value, before it is the new one.</summary>
    public Action<T, T>? OnValueChanged { get; set; }

    /// <summary>Whoever sets it himself doesn't have to be told.</summary>
    public T Value { get; set; } = first;

    protected abstract bool TryRead(JsonNode json, out T value);

    public override bool ParseData(JsonNode? jsonData, string op = "") => Change(jsonData != null && TryRead(jsonData, out var value) ? value : m_defaultValue);

    public override bool ResetData() => Change(m_defaultValue);

    bool Change(T value)
    {
        if (EqualityComparer<T>.Default.Equals(Value, value))
            return false;
        OnValueChanged?.Invoke(Value, value);
        Value = value;
        return true;
    }

    /// <summary>The digits of a number, as the server wrote them.</summary>
    protected static string NumberOf(JsonNode json) => json.GetValueKind() == JsonValueKind.Number ? json.ToJsonString() : "";

    protected static bool IsWhole(string number) => long.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _);
}

public sealed class BoolData(bool first = false) : ValueData<bool>(first)
{
    protected override bool TryRead(JsonNode json, out bool value)
    {
        value = json.GetValueKind() == JsonValueKind.True;
        return value || json.GetValueKind() == JsonValueKind.False;
    }
}

public sealed class IntData(int first = 0) : ValueData<int>(first)
{
    protected override bool TryRead(JsonNode json, out int value) => int.TryParse(NumberOf(json), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);
}

/// <summary>Takes only what is too large for an <see cref="IntData"/>.</summary>
public sealed class LongData(long first = 0) : ValueData<long>(first)
{
    protected override bool TryRead(JsonNode json, out long value) =>
        long.TryParse(NumberOf(json), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value) && value is < int.MinValue or > int.MaxValue;
}

/// <summary>Takes only numbers that are written with a fraction or an exponent.</summary>
public sealed class FloatData(float first = 0) : ValueData<float>(first)
{
    protected override bool TryRead(JsonNode json, out float value) =>
        float.TryParse(NumberOf(json), NumberStyles.Float, CultureInfo.InvariantCulture, out value) && !IsWhole(NumberOf(json));
}

public sealed class DoubleData(double first = 0) : ValueData<double>(first)
{
    protected override bool TryRead(JsonNode json, out double value) => double.TryParse(NumberOf(json), NumberStyles.Float, CultureInfo.InvariantCulture, out value);
}

public sealed class StringData(string first = "") : ValueData<string>(first)
{
    protected override bool TryRead(JsonNode json, out string value)
    {
        value = json.GetValueKind() == JsonValueKind.String ? json.GetValue<string>() : "";
        return json.GetValueKind() == JsonValueKind.String;
    }
}
