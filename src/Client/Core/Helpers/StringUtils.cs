namespace Vorna;

public static class StringUtils
{
    /// <summary>A text for the log is put together only while there is one.</summary>
    public static string LogString(params object?[] str) => GameConfigs.LogEnabled ? string.Concat(str) : "";
}
