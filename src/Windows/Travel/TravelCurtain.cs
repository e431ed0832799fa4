using System.Collections;
using Vorna.Engine;

namespace Vorna;

/// <summary>Closes over a road, and opens over another one.</summary>
public sealed class TravelCurtain : TravelPart
{
    const float ClosedTime = 2, OpenTime = 0.4f, OpenedTime = 0.8f, AfterCurtain = 0.5f;

    [Bind("ani")] readonly Animator petals = null!;
    [Bind("Slider")] readonly Slider resSlider = null!;
    [Bind("Slider/Text")] readonly Text txtResProgress = null!;

    /// <summary>What is still to happen: when it has closed, opens, has opened, and a moment later.</summary>
    readonly Queue<Action?> steps = [];

    Routine? moving;

    /// <summary>The car that it waits for.</summary>
    public TravelPreloadResHandle? Arriving { get; private set; }

    /// <summary>One that closes while another still moves takes over from it, and what was to happen there happens at once: the road of the last one is seen.</summary>
    /// <param name="final">When everything stands again.</param>
    public Routine? PlayCutScene(Action? loaded, Action? finish, TravelPreloadResHandle? handle, Action? show, Action? final = null)
    {
        moving?.Stop();
        var hasOpened = steps.Count is > 0 and < 4;
        while (steps.Count > 0)
            Go();
        if (hasOpened)
            Node.SetActive(false);
        foreach (var step in (Action?[])[loaded, finish, show, final])
            steps.Enqueue(step);
        return moving = Screen.StartRoutine(CoPlay(handle));
    }

    void Go() => steps.Dequeue()?.Invoke();

    IEnumerator CoPlay(TravelPreloadResHandle? handle)
    {
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_SCENE_TRANSITION);
        Screen.BlockEntries(true);
        Node.SetActive(true);
        yield return Yielders.WaitForSeconds(ClosedTime);
        Arriving = handle;
        var isLoading = handle is { State: TravelResLoadState.Loading };
        resSlider.Node.SetActive(isLoading);
        if (isLoading)
        {
            var filling = StartRoutine(CoFill());
            yield return Screen.Await(TravelWait.OtherCar);
            filling?.Stop();
            ShowLoaded(1);
        }
        Go();
        petals.SetTrigger("out");
        yield return Yielders.WaitForSeconds(OpenTime);
        resSlider.Node.SetActive(false);
        Go();
        yield return Yielders.WaitForSeconds(OpenedTime);
        Hide();
        Go();
        yield return Yielders.WaitForSeconds(AfterCurtain);
        Go();
    }

    IEnumerator CoFill()
    {
        for (var time = 0f; ; time += Clock.FrameTime)
        {
            ShowLoaded(Math.Min(1, time / TravelWait.OtherCar.AtMost));
            yield return null;
        }
    }

    void ShowLoaded(float part)
    {
        resSlider.Value = part;
        txtResProgress.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_pvp_entering"), (int)MathF.Round(part * 100));
    }

    void Hide()
    {
        Node.SetActive(false);
        Screen.BlockEntries(false);
    }

    /// <summary>The line was broken: nobody waits for what was to happen.</summary>
    public void GiveUp()
    {
        steps.Clear();
        Hide();
    }
}
