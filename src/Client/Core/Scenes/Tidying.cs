using System.Collections;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Whenever a screen has come to rest, the client puts away what nobody shows any more, in slices: decoded pictures, boxes closed long ago, free memory. After three
/// hours it is as light as at the beginning. Whatever keeps pictures or sounds for later takes part in it; a covered page keeps its small pictures, which the first
/// frame of the way back would have to draw.
/// </summary>
public sealed class Tidying : Singleton<Tidying>
{
    /// <summary>Until a new screen has come to rest, in seconds.</summary>
    const float CalmTime = 1.5f;

    /// <summary>So long nothing has opened or closed when free memory is looked for, which takes a processor a while: on a still screen, or on one where something always moves. That one gives it back as soon as it is still, or its window is minimised.</summary>
    const double Rest = 8, RestOfBusy = 28;

    bool isTidying, isAskedAgain, owesMemory, hasLooked;
    double changedAt;

    /// <summary>Something opens, which is looked at now.</summary>
    public void NoteOpening() => changedAt = Clock.Time;

    /// <summary>A window has closed, or another page has opened.</summary>
    public void Soon()
    {
        changedAt = Clock.Time;
        if (isTidying)
        {
            isAskedAgain = true;
            return;
        }
        After(CalmTime, Tidy);
    }

    void Tidy() => StartRoutine(TidySteps());

    IEnumerator TidySteps()
    {
        (isTidying, isAskedAgain) = (true, false);
        PictureDownloader.Inst.UnloadUnuse();
        yield return null;
        while (UIManager.Inst.ForgetClosedBox())
            yield return null;
        AssetLoader.ForgetLongClips();
        for (var steps = Leftovers.PutAway(UIManager.Inst.CoveredPages); steps.MoveNext();)
            yield return null;
        (isTidying, owesMemory, hasLooked) = (false, true, false);
        if (isAskedAgain)
            Soon();
    }

    protected override void OnUpdate()
    {
        var calm = owesMemory ? Clock.Time - changedAt : 0;
        if (calm >= Rest && Leftovers.IsUnseen)
        {
            owesMemory = false;
            Leftovers.GiveBack();
        }
        else if (calm >= RestOfBusy && !hasLooked)
        {
            hasLooked = true;
            Leftovers.FindFree();
        }
    }
}
