using System.Reflection;

namespace Vorna;

/// <summary>The field of a window that is kept when the window goes, and put back when it comes again; one for each class.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RevertFieldAttribute : Attribute;

/// <summary>Where the hall opens again after a game that was entered from one of its pages.</summary>
public sealed class RevertManager : SingletonTemplate<RevertManager>
{
    readonly Dictionary<string, object?> m_revertData = [];

    public bool m_changeToSocial { get; set; }

    public bool m_changeToVipRoom { get; set; }

    public bool m_changeToGameProps { get; set; }

    public bool m_changeToActivityGame { get; set; }

    // The page that was open there

    public int m_socialTogIndex { get; set; }

    public int m_friendTogIndex { get; set; }

    public int m_gamePropsIndex { get; set; }

    /// <summary>A new way into a game replaces the old one.</summary>
    public void RevertJumpParameter() => m_changeToSocial = m_changeToVipRoom = m_changeToGameProps = m_changeToActivityGame = false;

    // What a window had open

    public void SaveRevertFields(BaseUI? window)
    {
        if (window != null)
            m_revertData[NameOf(window)] = FieldOf(window)?.GetValue(window);
    }

    /// <summary>Says whether something was put back.</summary>
    public bool RevertFields(BaseUI window)
    {
        if (!m_revertData.TryGetValue(NameOf(window), out var kept) || FieldOf(window) is not { } field)
            return false;
        field.SetValue(window, kept);
        return true;
    }

    public bool CanRevert(string name) => m_revertData.ContainsKey(name);

    static string NameOf(BaseUI window) => window.OwnerUIData?.name ?? "";

    static FieldInfo? FieldOf(BaseUI window)
    {
        for (var type = window.GetType(); type != null; type = type.BaseType)
        {
            var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
            if (fields.FirstOrDefault(static field => field.IsDefined(typeof(RevertFieldAttribute))) is { } marked)
                return marked;
        }
        return null;
    }
}
