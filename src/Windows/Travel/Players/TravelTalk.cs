using System.Collections;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The bubble above a rider: tips, riddles and what he knows of the country. After a raid a face takes its place for a moment.</summary>
public sealed class TravelTalk : BaseBehaviour
{
    const float ShowDuration = 10, DeltaDuration = 30, StartDuration = 15, GroupInnerDuration = 1, ShowEmojiDuration = 1.5f;
    const float MaxTextWidth = 398.2f, Margin = 20, PointPlace = 59, Aside = 30;
    const int CountryTalkIndex = 4, None = -1;

    [Bind] readonly Text txtContent = null!;
    [Bind] readonly Node goEmoji = null!;
    [Bind] readonly Node rtBg = null!;
    [Bind("rtBg/point")] readonly Node point = null!;
    [Bind] readonly Node goContainer = null!;

    readonly List<string[][]> _showNormalWords = [], _showCountryWords = [];
    string[][] _groupWords = [];
    int _groupIndex, _talkCount, _currentCountryId = None;
    Routine? _coShowText;

    static int Spot => VornaTravelLogic.Inst.LogicData.TravelInfo.CurrentSpotId;

    protected override void OnCreated() => goContainer.SetActive(false);

    protected override void OnDisabled() => _coShowText = null;

    public void OpenText()
    {
        if (_coShowText is { IsOver: false } || !Node.ActiveInHierarchy)
            return;
        ShowEmoji(false);
        // He was cut off after a question, and its answer alone means nothing.
        if (CurrentGroupHasNext)
            _groupIndex = -1;
        _coShowText = StartRoutine(Talk());
    }

    public void CloseText()
    {
        if (_coShowText is not { IsOver: false })
            return;
        _coShowText.Stop();
        Hide();
    }

    IEnumerator Talk()
    {
        yield return Wait.Seconds(StartDuration);
        while (true)
        {
            SwitchTo(isText: true);
            Show(TravelWords.Say(GetRandomContent()));
            yield return Wait.Seconds(ShowDuration);
            Hide();
            yield return Wait.Seconds(CurrentGroupHasNext ? GroupInnerDuration : DeltaDuration);
        }
    }

    bool CurrentGroupHasNext => _groupIndex + 1 < _groupWords.Length;

    /// <summary>Nothing is said twice before everything has been said once.</summary>
    string[] GetRandomContent()
    {
        if (CurrentGroupHasNext)
            return _groupWords[++_groupIndex];
        _talkCount++;
        var here = TravelWords.Inst.Everywhere(Spot).ToList();
        // What he kept for the night or the sea is no longer true by day or in the desert.
        _showNormalWords.RemoveAll(kept => !here.Exists(line => line[0] == kept[0]));
        if (_showNormalWords.Count == 0)
            _showNormalWords.AddRange(here);
        if (_showCountryWords.Count == 0 && _currentCountryId > 0)
            _showCountryWords.AddRange(TravelWords.Inst.InCountryOf(Spot));
        var pool = _talkCount % CountryTalkIndex == 0 && _showCountryWords.Count > 0 ? _showCountryWords : _showNormalWords;
        if (pool.Count == 0)
            return [];
        var picked = Random.Shared.Next(pool.Count);
        (_groupWords, _groupIndex) = (pool[picked], 0);
        pool.RemoveAt(picked);
        return _groupWords[0];
    }

    void Show(string content)
    {
        txtContent.Content = content;
        var width = Math.Min(MaxTextWidth, KestroHelper.GetTextWidth(txtContent, content) + 1);
        txtContent.Node.Size = new Vector2(width, 0);
        txtContent.Node.Size = new Vector2(width, txtContent.PreferredHeight);
        rtBg.Size = txtContent.Node.Size + new Vector2(Margin * 2);
        // Where one reads from the right, the offers stand on this side of the road, which doesn't turn round.
        var start = PointPlace + (Direction.RightToLeft ? Aside : 0);
        rtBg.AnchoredPosition = rtBg.AnchoredPosition with { X = -start };
        point.AnchoredPosition = point.AnchoredPosition with { X = start };
        Pop();
    }

    public void ShowEmoji(bool isShow)
    {
        CancelScheduled(nameof(Hide));
        if (!isShow)
        {
            Hide();
            return;
        }
        CloseText();
        SwitchTo(isText: false);
        Pop();
        After(ShowEmojiDuration, Hide);
    }

    void SwitchTo(bool isText)
    {
        rtBg.SetActive(isText);
        goEmoji.SetActive(!isText);
    }

    void Pop() => WindowMotion.Show(goContainer, true, goContainer);

    void Hide() => WindowMotion.Show(goContainer, false);

    public void SetCurrentCountry(int id)
    {
        if (id == _currentCountryId)
            return;
        _currentCountryId = id;
        _showCountryWords.Clear();
    }

    public void CloseAll()
    {
        CloseText();
        ShowEmoji(false);
    }

    public void Reset()
    {
        (_talkCount, _currentCountryId) = (0, None);
        CloseAll();
    }
}
