using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Where a picture stands in a language, and how large.</summary>
public sealed class ImageLolizateInfo
{
    [Bind] public GameLanguageId gameLanguageId = GameLanguageId.English;
    [Bind] public Vector2 position;
    [Bind] public Vector2 scale = Vector2.One;
}

/// <summary>A picture with words in it: one for each language.</summary>
public sealed class ImageLocalizate : Component
{
    [Bind] string m_key = "";
    [Bind] bool m_isSetNativeSize;
    [Bind] bool useInfos;
    [Bind] List<ImageLolizateInfo> Infos = [];

    protected override void OnCreated()
    {
        Hear(EventManager.Inst.languageChanged, OnValueChanged);
        if (m_key.Length > 0)
            OnValueChanged(LanguageManager.Inst.Language);
    }

    public void SetDynimacImage(string key)
    {
        m_key = key;
        if (string.IsNullOrEmpty(key))
            Log.Error("Key is null or empty");
        else
            OnValueChanged(LanguageManager.Inst.Language);
    }

    void OnValueChanged(GameLanguageId language)
    {
        if (m_key.Length == 0)
            return;
        if (GetComponent<Image>() is { } image && AssetLoader.Load<Sprite>($"Textures/Localization/Image{language}/{m_key}", this) is { } sprite)
        {
            image.OverrideSprite = sprite;
            if (m_isSetNativeSize)
                image.SetNativeSize();
        }
        foreach (var info in Infos.Where(info => useInfos && info.gameLanguageId == language))
        {
            Node.AnchoredPosition = info.position;
            Node.Scale = info.scale;
        }
    }
}
