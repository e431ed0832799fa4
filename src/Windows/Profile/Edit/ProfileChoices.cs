using Game.Hall.PlayerInfo;
using GameHall;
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
        row.Detail.Content = sign.Born;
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

public sealed class UISexEdit : PopupUIBase
{
    [Bind] readonly Toggle male = null!;
    [Bind] readonly Toggle female = null!;
    [Bind] readonly Toggle unknown = null!;
    [Bind] readonly Button btn_save = null!;

    int m_gender;

    protected override void InitComponent()
    {
        foreach (var (toggle, gender) in Choices)
            Bind(toggle, on =>
            {
                if (!on)
                    return;
                m_gender = gender;
                OfferToSave();
            });
        Bind(btn_save, () =>
        {
            btn_save.Interactable = false;
            HallNet.Inst.SendPlayerSet("", gender: m_gender);
        });
    }

    (Toggle Toggle, int Gender)[] Choices => [(male, 1), (female, 2), (unknown, 3)];

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.EditPlayerResult, OnPlayerEdit);
        // The answer was lost with the line: he can save again.
        Hear(HallNet.Inst.OnReconnectEvent, OfferToSave);
    }

    void OfferToSave() => btn_save.Interactable = m_gender != PlayerData.Inst.GenderValue;

    protected override void UpdateInfo()
    {
        m_gender = PlayerData.Inst.GenderValue;
        foreach (var (toggle, gender) in Choices)
            toggle.SetWithoutEvent(gender == m_gender);
        btn_save.Interactable = false;
    }

    void OnPlayerEdit(bool isSuccess)
    {
        btn_save.Interactable = true;
        if (!isSuccess)
            return;
        UIManager.Inst.MakeSpecifyToast("savesuccess");
        CloseUIForm();
    }
}
