using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Faces that play on the player's own seat.</summary>
public sealed class UICRMicEmoji : MovePopup
{
    const int Count = 12;

    [Bind] readonly Node grid = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent() =>
        grid.AddChildsMtp(grid[0], Count, static (item, place) => item.GetComponent<MicEmojiItem>()!.Show(place + 1));
}

public sealed class MicEmojiItem : Component
{
    [Bind] readonly Image m_emoji = null!;

    int m_micId;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => UICREmoji.TrySend(() =>
    {
        RoomMicLogic.RequestMicEmoji(m_micId);
        MicEmojiManager.Inst.SetEmoji(RoomLogic.Inst.LogicData.userModel.Value?.GetHasMic() ?? -1, m_micId, MicEmojiType.Default);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRMicEmoji);
    }));

    public void Show(int id)
    {
        m_micId = id;
        m_emoji.Node.SetActive(false);
        AssetBundleManager.Inst.LoadAssetBundle<MicEmojiBundle>($"mic_emoji_{id}", Node, bundle =>
        {
            m_emoji.Sprite = bundle.icon;
            m_emoji.Node.SetActive(true);
        });
    }
}
