using Web;

namespace Vorna;

// Videos of gifts, backgrounds and blind boxes, which are fetched once and kept on disk.
public sealed partial class ThemeManager
{
    readonly Dictionary<string, CRGfiftUpdateConfig> CRGiftUpdateConfigs = [];
    readonly List<CRGfiftUpdateConfig> mp4List = [];
    readonly List<CRGfiftUpdateConfig> mp4PredownloadList = [];

    void TakeGift(CRGfiftUpdateConfig gift)
    {
        // They stand in the names of its films on disk.
        if (!SafeName.IsPlain($"{gift.m_version}-{gift.id}"))
            throw new InvalidDataException($"{gift.m_version}-{gift.id} is no name for a film");
        CRGiftUpdateConfigs[gift.id] = gift;
        if (gift.haveEffect)
            mp4List.Add(gift);
    }

    public CRGfiftUpdateConfig? GetCRGiftUpdateConfig(string skinId) => CRGiftUpdateConfigs.GetValueOrDefault(skinId);

    public CRGfiftUpdateConfig? GetCRGiftUpdateConfig(long skinId) => GetCRGiftUpdateConfig(Text(skinId));

    public bool CRGiftHasEffect(long skinId) => GetCRGiftUpdateConfig(skinId) is { haveEffect: true };

    /// <summary>Videos of several parts are numbered from the second one on.</summary>
    public static string MakeGiftEffectID(int id) => id < 2 ? "" : $"-{id}";

    public string GetCRMp4LocalURL(string skinId, int id) =>
        $"{m_skinFixVersion}{GetCRGiftUpdateConfig(skinId)?.m_version}-Effect-{skinId}{MakeGiftEffectID(id)}.mp4";

    public string GetCRMp4Url(string skinId, int id) => OnHost($"Effect-{skinId}{MakeGiftEffectID(id)}.mp4");

    /// <summary>The parts that are not on disk.</summary>
    public List<int> CheckAndGetEffectMp4Url(string id, int fxCnt) =>
        [.. Enumerable.Range(1, fxCnt).Where(part => !File.Exists(OnDisk(GetCRMp4LocalURL(id, part))))];

    /// <summary>Fetches the videos of the gifts that a chat room offers; once in a run.</summary>
    public void FilterGiftsWithVideosAndPreload(RespPropList resp)
    {
        if (mp4PredownloadList.Count > 0)
            return;
        foreach (var gift in resp.PropLists.Concat(resp.MemberPropLists).Concat(resp.NoblePropLists))
        {
            if (mp4List.Find(video => video.id == Text(gift.Id)) is { } video)
                mp4PredownloadList.Add(video);
        }
        foreach (var video in mp4PredownloadList)
            AssetBundleManager.Inst.StartPreLoadEffectMp4(video.id, video.fxCnt);
        mp4List.Clear();
    }

    public string GetBackgroundMp4Url(string fileName) => OnHost($"video_{fileName}.mp4");

    public string GetBindboxMp4Url(string fileName) => OnHost($"{fileName}.mp4");

    /// <summary>Of a background or a blind box.</summary>
    public string GetMp4LocalURL(string id) => $"{m_skinFixVersion}{Checked($"video_{id}")}video_{id}.mp4";
}
