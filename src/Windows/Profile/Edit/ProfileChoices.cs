using Game.Hall.PlayerInfo;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The star sign, or none of the others' business.</summary>
public sealed class UIConstellationEdit : ProfileChoice<Constellation>
{
    protected override IReadOnlyList<Constellation> All() => [.. ConstellationLoader.Inst.values?.Values.OrderBy(static sign => sign.Order) ?? Enumerable.Empty<Constellation>()];

    protected override bool IsCurrent(Constellation sign) => sign == StarSigns.Find(PlayerData.Inst.ConstellationType);

    protected override void Show(ChoiceRow row, Constellation sign)
    {
        row.Picture.Sprite = Pictures.Load($"Textures/Constellation/icon_{sign.Icon}");
        row.Label.Key = sign.Name;
        row.Detail.Content = sign.Born.Split('-') is [var first, var last] ? TimeHelper.RangeOfDays(first, last) : "";
    }

    protected override void Save(Constellation sign) => HallNet.Inst.SendPlayerSet("", constellationType: (int)sign.ConstellationType);
}

/// <summary>The country whose flag the player has beside his name. The world comes first, for those who tell none.</summary>
public sealed class UICountryEdit : ProfileChoice<NationalityModel>
{
    const string World = "World";

    protected override IReadOnlyList<NationalityModel> All() =>
        [.. PlayerData.Inst.countryDatas.OrderByDescending(static country => country.name == World).ThenBy(static country => country.LocalizeName, StringComparer.CurrentCulture)];

    protected override bool IsCurrent(NationalityModel country) => country.id == PlayerData.Inst.Country?.id;

    protected override void Show(ChoiceRow row, NationalityModel country)
    {
        AssetLoader.GetCountryPic(country.flagUrl, row.Picture);
        row.Label.Content = country.LocalizeName;
        row.Detail.Content = "";
    }

    protected override void Save(NationalityModel country) => HallNet.Inst.SendPlayerSet("", countryID: country.id);
}

public sealed class UISexEdit : ProfileBox
{
    [Bind] readonly Toggle male = null!;
    [Bind] readonly Toggle female = null!;
    [Bind] readonly Toggle unknown = null!;

    /// <summary>Also for whoever has never said anything.</summary>
    const int Secret = 3;

    int m_gender;

    protected override bool IsChanged => m_gender != PlayerData.Inst.GenderValue;

    (Toggle Toggle, int Gender)[] Choices => [(male, 1), (female, 2), (unknown, Secret)];

    protected override void InitComponent()
    {
        base.InitComponent();
        foreach (var (toggle, gender) in Choices)
            Bind(toggle, on =>
            {
                if (!on)
                    return;
                m_gender = gender;
                OfferToSave();
            });
    }

    protected override void Save()
    {
        Wait();
        HallNet.Inst.SendPlayerSet("", gender: m_gender);
    }

    protected override void UpdateInfo()
    {
        m_gender = PlayerData.Inst.GenderValue;
        foreach (var (toggle, gender) in Choices)
            toggle.SetWithoutEvent(gender == (m_gender == 0 ? Secret : m_gender));
        OfferToSave();
    }
}
