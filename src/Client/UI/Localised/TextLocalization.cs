using Vorna.Engine;

namespace Vorna;

/// <summary>A label whose text follows the language. Arguments serve until the language changes.</summary>
public abstract class UILocalization : Component
{
    [Bind] protected Text? m_Target = null;
    [Bind] protected string m_Key = "";
    object?[]? m_Args;

    protected override void OnCreated()
    {
        m_Target ??= GetComponent<Text>();
        Hear(EventManager.Inst.languageChanged, OnChange);
        OnChange(LanguageManager.Inst.Language);
    }

    public string GetKey() => m_Key;

    /// <summary>The same key again changes nothing, whatever the arguments.</summary>
    public virtual void SetKey(string key, params object?[]? args)
    {
        if (key == m_Key)
            return;
        m_Key = key;
        m_Args = args;
        OnChange(LanguageManager.Inst.Language);
    }

    public void OnChange(GameLanguageId language)
    {
        if (m_Target.Alive() != null)
            RefreshShow();
        m_Args = null;
    }

    public string GetLocalizationData() => TextFormat.Fill(LocalizationManager.GetLocalizationData(m_Key), m_Args);

    protected abstract void RefreshShow();
}

public enum BreakingSpaceType
{
    BreakingSpace = 0,
    NoBreakingSpace = 1,
}

public sealed class TextLocalization : UILocalization
{
    const char Space = ' ';
    const char NoBreakSpace = '\u00A0';

    [Bind] bool isForceRight;
    [Bind] bool isFixLine;
    [Bind] int lineCount;
    [Bind] bool enOrigin;
    [Bind] BreakingSpaceType breakingSpaceType;

    /// <param name="forceRight">Puts the text to the side where lines begin.</param>
    /// <param name="fixLine">Breaks the text into lines of <see cref="lineCount"/>, wherever the label ends.</param>
    public void SetState(bool forceRight, bool fixLine = false) => (isForceRight, isFixLine) = (forceRight, fixLine);

    protected override void RefreshShow()
    {
        if (isForceRight)
            m_Target!.Alignment = "start middle";
        if (m_Key.Length == 0)
            return;
        var text = GetLocalizationData();
        if (isFixLine && lineCount > 0)
            text = KestroHelper.AutoNewLine(text, lineCount);
        var isAsWritten = enOrigin && !isFixLine && LanguageManager.Inst.Language == GameLanguageId.English;
        m_Target!.Content = isAsWritten ? text
            : breakingSpaceType == BreakingSpaceType.BreakingSpace ? text.Replace(NoBreakSpace, Space)
            : text.Replace(Space, NoBreakSpace);
    }
}

/// <summary>The same, with dots that come and go.</summary>
public sealed class TextLocalizationWithDotAni : UILocalization
{
    const int MostDots = 2;

    [Bind] float m_deltaTime = 0.5f;
    [Bind] string m_startFix = "";

    string m_txtValue = "";
    int m_startCount;

    protected override void OnEnabled() => RefreshShow();

    protected override void RefreshShow()
    {
        if (m_Key.Length == 0 || m_Target == null)
            return;
        m_txtValue = GetLocalizationData();
        m_Target.Content = m_txtValue + m_startFix;
        Every(0.5f, m_deltaTime, PlayAni);
    }

    void PlayAni()
    {
        if (m_startCount >= MostDots)
        {
            m_startCount = 0;
            m_Target!.Content = m_txtValue;
        }
        m_Target!.Content += ".";
        m_startCount++;
    }
}
