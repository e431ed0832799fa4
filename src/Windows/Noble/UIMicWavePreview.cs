using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>The waves round a head that speaks, before one has them.</summary>
public sealed class UIMicWavePreview : BaseBehaviour
{
    [Bind] readonly Node goLoading = null!;
    [Bind] readonly Skeleton previewObject = null!;
    [Bind] readonly Text txtTitle = null!;

    long _skinId;

    static MicRippleData Ripples => MicRippleLogic.Inst.LogicData;

    protected override void OnEnabled() => Hear(Ripples.rippleList, SetTitle);

    public void Load(int skinId)
    {
        _skinId = skinId;
        if (Ripples.IsTimeout() || Ripples.rippleList.Value is not { Count: > 0 })
            RoomLogic.RequestMicReppleList();
        goLoading.SetActive(true);
        previewObject.Node.SetActive(false);
        SetTitle(Ripples.rippleList.Value);
        AssetBundleManager.Inst.LoadAssetBundle<DefaultSpineBundle>(skinId, Node, bundle =>
        {
            if (_skinId != skinId)
                return;
            goLoading.SetActive(false);
            previewObject.Data = bundle.skeData;
            previewObject.Node.SetActive(true);
            previewObject.Play("animation", loop: true);
        });
    }

    void SetTitle(List<RoomBadge>? ripples) => txtTitle.Content = ripples?.Find(ripple => ripple.BadgeId == _skinId)?.BadgeName ?? "";
}
