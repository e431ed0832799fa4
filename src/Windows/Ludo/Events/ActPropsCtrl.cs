using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Things to collect on the board during an event. Whoever ends his move on one takes it.</summary>
public sealed class ActPropsCtrl : BaseBehaviour
{
    const string Marker = "Blueprints/UI/Game/Ludo/ActProp", PickUp = "Blueprints/Vfx/Ludo/ActPropGet";
    const float Rise = 95, RiseTime = 1;

    [Bind] readonly Node nodeProp = null!;
    [Bind] readonly Node nodePropGet = null!;

    readonly Dictionary<int, Node> propsHash = [];

    protected override void OnEnabled()
    {
        Hear<FlushActivityPropResponse>(EventEnum.PelmarFlushActivityProps, UpdateActivityProp);
        Hear<Piece, int>(EventEnum.ChessMoveFinish, (piece, _) => CheckGetProps(piece.currentMapIndex, piece.PlayerSitId == LDConfig.MyselfSitId));
    }

    void UpdateActivityProp(FlushActivityPropResponse props)
    {
        Clear();
        foreach (var prop in props.gridProps)
        {
            var index = LDConfig.GetCorrectPos(prop.gridPosition, prop.Area);
            if (SceneNodeAgent.FetchObject(nodeProp, Marker, this) is not { } marker)
                continue;
            propsHash[index] = marker;
            marker.AnchoredPosition = LDConfig.LD_MAP_POS[index];
            marker.GetComponent<RawImage>()!.LoadUrl(LDGameManager.Inst.ActivityDropUrl, true, 60);
        }
    }

    void CheckGetProps(int index, bool isMyself)
    {
        if (string.IsNullOrEmpty(LDGameManager.Inst.ActivityDropUrl) || !propsHash.Remove(index, out var marker))
            return;
        SceneNodeAgent.ReturnObject(this, marker);
        PlayPropDrop(LDConfig.LD_MAP_POS[index], isMyself);
        if (isMyself)
            EventManager.Invoke(EventEnum.PelmarFakeAddActivityProp);
    }

    void PlayPropDrop(Vector2 place, bool showNum) => VFXController.Trigger(nodePropGet, new VFXConfig
    {
        res = PickUp,
        position = place,
        Duration = RiseTime,
        startPlay = effect =>
        {
            effect.Find("Group/Image")!.GetComponent<RawImage>()!.LoadUrl(LDGameManager.Inst.ActivityDropUrl);
            effect.Find("Group/Num")!.SetActive(showNum);
            effect.MoveTo(place + new Vector2(0, Rise), RiseTime).With(Eases.InOutSine);
            var look = effect.GetComponent<AlphaGroup>()!;
            Tweens.Value(1, 0, RiseTime, alpha => look.Alpha = alpha).On(effect);
        },
    }, this);

    public void BeforeClose() => Clear();

    void Clear()
    {
        foreach (var marker in propsHash.Values)
            SceneNodeAgent.ReturnObject(this, marker);
        propsHash.Clear();
    }
}
