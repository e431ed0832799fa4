using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The way to the player's songs. While they are heard in the room, it shows so.</summary>
public sealed class RoomMusicView : BaseBehaviour
{
    const float Beat = 0.4f, Grown = 1.12f;

    [Bind] readonly Node playing = null!;

    static MusicData Music => RoomMusicLogic.Inst.Data;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        UIManager.Inst.ShowUIForms(Music.Current == null ? UIDataMgr.UIMusicList : UIDataMgr.UIMusicPlayer);
        TrackEventManager.Tag("1000024", "button_click", "room_sidebar", 1, "btn_id", "100621", "resource_position", $"{Util.GetVisibleSiblingRankFromBottom(Node)}", "resource_name", "music");
    });

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnMusicPlayStateChange, (state, _) => Show(state));
        RefreshView();
    }

    public void RefreshView() => Show(Music.PlayState);

    void Show(PlayState state)
    {
        var isHeard = state == PlayState.Playing;
        if (WindowMotion.IsShown(playing) == isHeard)
            return;
        playing.KillTweens();
        WindowMotion.Show(playing, isHeard);
        if (!isHeard)
            return;
        playing.Scale = Vector2.One;
        playing.ScaleTo(Grown, Beat).With(Eases.InOutSine).Pulse();
    }
}
