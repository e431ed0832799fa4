/*
 * Carries skins, their fragments and their prices as JSON of the web services. For types of this
 * namespace JsonText keeps the public fields and drops properties, so a value that must travel has
 * to be a field, and the field's name is its name in the JSON. SkinInfoModel also works on its own
 * data: it unpacks its language text on demand and picks the prices to show.
 */
using Vorna;

namespace VornaSwagger;

public class FragmentComposeConfigModel { public int id, type, spentType, spentNum; }

public class FragmentComposeInfoModel
{
    public LimitSkinModel? skinModel;
    public List<FragmentComposeConfigModel>? config;
    public List<FragmentComposeRewardConfigModel>? rewardConfig;
}

public class FragmentComposeInfoV2Model
{
    public FragmentComposeLimitSkinConfigModel? limitSkinConfig, limitSkinNextConfig;
    public List<FragmentComposeConfigModel>? config;
    public List<FragmentComposeRewardConfigModel>? rewardConfig;
    public List<FragmentComposeRewardModel>? rewardModels;
}

public class FragmentComposeLimitSkinConfigModel
{
    public int skinId, skinFragmentCount;
    public string? skinFragmentImageUrl;
    public long beginTimeSpan, endTimeSpan;
}

public class FragmentComposeRewardConfigModel
{
    public string? id;
    public List<FragmentComposeWeightConfigModel>? weightConfig;
}

public class FragmentComposeRewardModel
{
    public int skinId, skinFragmentCount;
    public string? skinFragmentImageUrl;
    public int skinQuality;
}

public class FragmentComposeWeightConfigModel { public int type, skinQuality, weight; }

public class LimitSkinModel { public int skinId; public string? skinFragmentImageUrl; }

public class SkinInfoModel
{
    public int id;
    public string? name;
    public int skinType, skinQuality;
    public bool isCanBuy;
    public string? imageUrl, specialEffectUrl, h5ImageBaseUrl;
    public int count, diamondPrice, currencyPrice;
    public string? fragmentImageUrl, fragmentImageUrl2;
    public int sort;
    public string? languageConfig;
    public bool isOnSale;
    public long lableId;
    public int version, businessType;
    public bool isStoreShow;
    public int activityId;
    public string? activeUrl;
    public long endTimeSpan;
    public int diamondShowPrice, currencyShowPrice, gotType;
    public bool firstPayDisccount, hasAnime;
    public int privilegeLevel;
    public bool isLimitedTime;
    public int limitedTimeDays;

    /// <summary>
    /// Filled by the first read of Languages and then kept, so a languageConfig that changes later
    /// goes unnoticed. A missing or malformed text leaves an empty list here, not null.
    /// </summary>
    List<SkinLang>? languages;

    /// <summary>The skin's name and description in each language.</summary>
    public List<SkinLang> Languages => languages ??= JsonText.Read<List<SkinLang>>(languageConfig) ?? [];

    /// <summary>
    /// Diamonds go first: 80 diamonds and 500 currency give 80, while 0 and 500 give 500. The
    /// number alone does not tell which of the two it is.
    /// </summary>
    public int FragmentPrice => diamondPrice > 0 ? diamondPrice : currencyPrice;

    /// <summary>
    /// Max keeps it from falling below FragmentPrice: 80 with a show price of 100 gives 100, and
    /// with both show prices at 0 it stays 80.
    /// </summary>
    public int FragmentOrignalPrice => Math.Max(FragmentPrice, diamondShowPrice > 0 ? diamondShowPrice : currencyShowPrice);
}

public class SkinLang { public string? LanguageId, Name, Content; }

// No code uses it.
public class SkinUseInfoModel { public int colorfulNickname, cover, decoration, playerInfoTheme; }

public class SkinVersionInfoModel { public string? version, url; }

public class FragmentComposeParamModel
{
    public string? version;
    public int configId;
    public List<int>? skinIds;
}
