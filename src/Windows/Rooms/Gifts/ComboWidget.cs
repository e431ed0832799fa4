using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A button whose taps add up as long as they follow each other quickly, with the same thing and for the same person.</summary>
public sealed class ComboWidget : Component
{
    [Bind] readonly Image img_Progress = null!;
    [Bind] readonly Text text_Combo = null!;

    /// <summary>Seen only while taps add up, and only while they don't.</summary>
    [Bind] readonly Node? ComboObject = null;

    [Bind] readonly Node[] NotComboObjects = [];

    int comboCount;
    double comboTimestamp;

    public bool canCombo;
    public Action? OnTimeOut, OnNotComboClick;

    /// <summary>Gets the number of taps and of pieces.</summary>
    public Action<int, int>? OnComboClick;

    /// <summary>Without it, or when it says no, a tap does nothing.</summary>
    public Func<bool>? Check;

    /// <summary>Milliseconds.</summary>
    public float timeOut = (float)ComboGift.LongestPause;

    public int comboBasicNumber = 1;

    /// <summary>What the row belongs to: a thing, and a person.</summary>
    public long comboKey { get; set; }

    public long comboKey2 { get; set; }
    public bool checkKey { get; set; }
    public bool isComboing { get; set; }
    public float percent { get; private set; }

    static double Now => TimeHelper.ServerMilliseconds;

    public bool isTimeOut => Now - comboTimestamp > timeOut;

    protected override void OnCreated()
    {
        GetComponent<Button>()?.onClick.Add(OnClick);
        RefreshVisibility();
    }

    public void Init(int count, double timestamp, int basicNumber, long key1, long key2)
    {
        if (Now - timestamp >= timeOut)
        {
            OnTimeOut?.Invoke();
            return;
        }
        (comboKey, comboKey2, isComboing) = (key1, key2, true);
        (comboCount, comboTimestamp, comboBasicNumber) = (count, timestamp, basicNumber);
        Write();
        RefreshVisibility();
    }

    public void CheckState(long key, long key2)
    {
        if (isTimeOut)
        {
            isComboing = false;
            return;
        }
        isComboing = checkKey = key == comboKey && key2 == comboKey2;
        RefreshVisibility();
    }

    public void CheckState()
    {
        if (checkKey)
            return;
        Clear();
        checkKey = true;
    }

    public void CloseCommbo()
    {
        isComboing = false;
        RefreshVisibility();
        RefreshProgress();
    }

    void OnClick()
    {
        if (Check?.Invoke() != true)
            return;
        CheckState();
        if (canCombo)
        {
            comboCount++;
            (comboTimestamp, isComboing) = (Now, true);
            Write();
            OnComboClick?.Invoke(comboCount, comboCount * comboBasicNumber);
        }
        else
            OnNotComboClick?.Invoke();
        RefreshVisibility();
    }

    void Write() => text_Combo.Content = $"×{comboBasicNumber * comboCount}";

    void RefreshVisibility()
    {
        GetComponent<Button>()?.Repeats = isComboing;
        ComboObject?.SetActive(isComboing);
        foreach (var node in NotComboObjects)
            node.SetActive(!isComboing);
    }

    protected override void OnUpdate()
    {
        if (!isComboing)
            return;
        if (isTimeOut)
        {
            isComboing = false;
            RefreshVisibility();
            OnTimeOut?.Invoke();
        }
        else
            percent = (float)(Now - comboTimestamp) / timeOut;
        RefreshProgress();
    }

    void RefreshProgress()
    {
        if (isComboing)
            img_Progress.FillAmount = 1 - percent;
        else
            Clear();
    }

    void Clear()
    {
        img_Progress.FillAmount = 0;
        comboCount = 0;
    }
}
