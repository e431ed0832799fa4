using Game;
using Game.Proto;

namespace Vorna;

/// <summary>A window on the way from the question for stars to the player's own words. Who closes it has declined.</summary>
/// <param name="page">Its name in the statistics.</param>
/// <param name="exit">What closing it is called there.</param>
public abstract class RatingWindow(string page, string exit, string exitId) : PopupUIBase
{
    protected const int Rated = 1, Declined = 2;

    public override void Display()
    {
        base.Display();
        NoteShown(page, page);
    }

    protected override void OnCloseBtnDown()
    {
        NoteClick(exit, exitId);
        Decline();
    }

    protected void Decline()
    {
        TellState(Declined);
        DestroyUIForm();
    }

    protected void TellState(int state, Action<int, object?>? answered = null) =>
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_DATA_REVIEW_STATE, state, Node, answered, true);

    protected void NoteClick(string button, string id, params string[] more) => TrackEventManager.TagClick(page, button, id, more);

    protected static void NoteShown(string where, string name) => TrackEventManager.TagExpo(TrackEvnetID.E1000015, TrackConsts.POPUP_EXPO, where, TrackConsts.POPUP_NAME, name);

    protected void NoteAnswer(bool isAccepted) =>
        TrackEventManager.TagVisit(TrackEvnetID.E1000002, TrackConsts.PAGE_VISIT, page, [TrackConsts.POPUP_NAME, page.Replace("_popup", isAccepted ? "_success" : "_failed")]);
}
