/*
 * Holds the answer about the whole pass as a tree: the season's settings in goldPassConfig, the
 * player's progress and prizes in accountGoldPass. Each constructor registers its fields by name
 * for the parsing that BaseData does, so a field that isn't registered has to be filled in another
 * way. The season's names come as JSON inside a text and are unpacked in a second step. The
 * searches and sums of AccountGoldPass work on the rows that were parsed last.
 */
using System.Text.Json.Nodes;
using NetDataParse;

namespace Vorna;

/// <summary>All of the pass: the season, and the player's levels in it.</summary>
public sealed class GoldPassInfoModel : BaseData
{
    static readonly OfPlayer<GoldPassInfoModel> _instance = new(static _ => new GoldPassInfoModel());

    public readonly GoldPassConfig goldPassConfig = new();
    public readonly AccountGoldPass accountGoldPass = new();

    /// <summary>
    /// The names come from nameof, so renaming a field also renames the key it is registered under.
    /// </summary>
    public GoldPassInfoModel()
    {
        RegisterNumber(nameof(goldPassConfig), goldPassConfig);
        RegisterNumber(nameof(accountGoldPass), accountGoldPass);
    }

    public static GoldPassInfoModel Instance => _instance.Value;
}

public sealed class GoldPassConfig : BaseData
{
    public readonly IntData id = new(), seasonNo = new(), maxLevel = new(), levelExp = new(), levelSpends = new(), golds = new();
    public readonly StringData seasonName = new(), content = new(), themeUrl = new(), payImageUrl = new(), beginTime = new(), endTime = new();
    /// <summary>
    /// These start from −1 and not from the plain default, so a season that was never read can be
    /// told from one whose time is 0.
    /// </summary>
    public readonly IntData beginTimeSpan = new(-1), endTimeSpan = new(-1);

    /// <summary>The season's name in each language; it comes as a text in <see cref="content"/>.</summary>
    public readonly ListData<GoldPassLocalization> GoldPassLocalizationData = new();

    public GoldPassConfig()
    {
        RegisterNumber(nameof(id), id);
        RegisterNumber(nameof(seasonNo), seasonNo);
        RegisterNumber(nameof(seasonName), seasonName);
        RegisterNumber(nameof(content), content);
        RegisterNumber(nameof(themeUrl), themeUrl);
        RegisterNumber(nameof(payImageUrl), payImageUrl);
        RegisterNumber(nameof(maxLevel), maxLevel);
        RegisterNumber(nameof(levelExp), levelExp);
        RegisterNumber(nameof(levelSpends), levelSpends);
        RegisterNumber(nameof(golds), golds);
        RegisterNumber(nameof(beginTime), beginTime);
        RegisterNumber(nameof(endTime), endTime);
        RegisterNumber(nameof(beginTimeSpan), beginTimeSpan);
        RegisterNumber(nameof(endTimeSpan), endTimeSpan);
        RegisterNumber(nameof(GoldPassLocalizationData), GoldPassLocalizationData);
    }

    /// <summary>
    /// False as long as the id is 0, so ask this before relying on the other settings.
    /// </summary>
    public bool IsKnown => id.Value != 0;

    /// <summary>
    /// Takes the entry whose LanguageId is the language in use now, and looks again at each call,
    /// so a change of language shows at once. Without such an entry the name is empty; no other
    /// language steps in.
    /// </summary>
    public string SeasonName => GoldPassLocalizationData.GetList().Find(static name => name.LanguageId.Value == LanguageManager.Inst.LangID)?.FSeasonName.Value ?? "";

    /// <summary>
    /// The base call must come first, because it fills content, which is itself JSON text and is
    /// parsed here into the names. The single | runs both sides even when the base call gave true;
    /// with || the names would then be skipped. The result is true when either side reports true.
    /// An empty content leaves the names untouched.
    /// </summary>
    public override bool ParseData(JsonNode? jsonData, string op = "") => base.ParseData(jsonData, op) | (content.Value.Length > 0 && GoldPassLocalizationData.ParseData(Utils.ToJsonData(content.Value), op));
}

public sealed class GoldPassLocalization : BaseData, IListBaseData
{
    public readonly IntData LanguageId = new();
    public readonly StringData FSeasonName = new();

    public GoldPassLocalization()
    {
        RegisterNumber(nameof(LanguageId), LanguageId);
        RegisterNumber(nameof(FSeasonName), FSeasonName);
    }

    public object GetValue() => LanguageId.Value;

    /// <summary>
    /// Compares the language alone, so an entry with a changed name still counts as the same one. A
    /// null node makes the left side null, which equals no number, and the answer is false.
    /// </summary>
    public bool IsEqual(JsonNode? jsonData) => jsonData?[nameof(LanguageId)].ToInt32() == LanguageId.Value;
}

public sealed class AccountGoldPass : BaseData
{
    public readonly IntData level = new(), levelType = new(), levelExp = new(), experience = new();

    /// <summary>Coins that wait for levels beyond the last.</summary>
    public readonly IntData golds = new();

    public readonly BoolData isBuy = new();

    /// <summary>Of the whole season; −1 when the server doesn't say.</summary>
    public readonly IntData totalExperience = new(-1);

    /// <summary>By level, from 0 on.</summary>
    public readonly ListData<AccountRewardModels> accountRewardModels = new();

    /// <summary>
    /// The rows are registered like the plain numbers, so one parse of this object reaches the
    /// prizes of the levels too.
    /// </summary>
    public AccountGoldPass()
    {
        RegisterNumber(nameof(level), level);
        RegisterNumber(nameof(levelType), levelType);
        RegisterNumber(nameof(levelExp), levelExp);
        RegisterNumber(nameof(experience), experience);
        RegisterNumber(nameof(golds), golds);
        RegisterNumber(nameof(isBuy), isBuy);
        RegisterNumber(nameof(totalExperience), totalExperience);
        RegisterNumber(nameof(accountRewardModels), accountRewardModels);
    }

    /// <summary>
    /// Goes by the level that the row carries and not by its place in the list. Null when no row
    /// has that level.
    /// </summary>
    public AccountRewardModels? GetAccountRewardModelsByLevel(int wanted) => accountRewardModels.GetNormalList().Find(row => row.level.Value == wanted);

    /// <summary>The coins that the whole pass holds.</summary>
    public int GetAllCoinCount() => SumOf(GoldPassRewardType.Coin);

    public int GetAllDiaCount() => SumOf(GoldPassRewardType.Dia);

    /// <summary>
    /// Adds up the pass prizes of one type, whether reached, collected or neither; the free prizes
    /// are left out. Pass prizes of 100 coins, 5 Dia and 200 coins give 300 for Coin and 5 for Dia.
    /// Without rows the sum is 0.
    /// </summary>
    int SumOf(GoldPassRewardType type) => accountRewardModels.GetNormalList().Where(row => row.passRewardType.Value == (int)type).Sum(static row => row.passRewardValue.Value);

    /// <summary>The lowest level whose free prize waits; −1 when none does.</summary>
    public int FindFreeCollectIndex() => Find(static row => row.status.Value == 0);

    /// <summary>
    /// The same search among the pass prizes. Until the pass is bought none of them can wait, so
    /// the answer is −1 without looking at the rows.
    /// </summary>
    public int FindEventCollectIndex() => isBuy.Value ? Find(static row => row.passStatus.Value == 0) : -1;

    /// <summary>
    /// Gives the level of the first row that the player has reached and whose prize waits. At level
    /// 3, with only row 0 collected, the answer is 1; a row for level 4 is passed over although its
    /// status is 0. It is −1 and not 0 when nothing is found, because 0 is a level of its own. The
    /// first match is the lowest only while the list runs upwards by level.
    /// </summary>
    int Find(Predicate<AccountRewardModels> waits) => accountRewardModels.GetList().Find(row => row.level.Value <= level.Value && waits(row))?.level.Value ?? -1;
}

/// <summary>The prizes of a level: the one for everybody, and that of the pass.</summary>
public sealed class AccountRewardModels : BaseData, IListBaseData
{
    /// <summary>1 when it was collected.</summary>
    public readonly IntData status = new(), passStatus = new();

    public readonly IntData level = new(), levelType = new();
    /// <summary>
    /// Names without "pass" in front belong to the free prize, those with it to the prize of the
    /// pass. SumOf reads only the second group.
    /// </summary>
    public readonly IntData rewardType = new(), rewardValue = new(), rewardSourceId = new(), propType = new();
    public readonly StringData rewardUrl = new(), passRewardUrl = new();
    public readonly IntData passRewardType = new(), passRewardValue = new(), passRewardSourceId = new(), passPropType = new();

    public AccountRewardModels()
    {
        RegisterNumber(nameof(status), status);
        RegisterNumber(nameof(passStatus), passStatus);
        RegisterNumber(nameof(level), level);
        RegisterNumber(nameof(levelType), levelType);
        RegisterNumber(nameof(rewardType), rewardType);
        RegisterNumber(nameof(rewardValue), rewardValue);
        RegisterNumber(nameof(rewardSourceId), rewardSourceId);
        RegisterNumber(nameof(rewardUrl), rewardUrl);
        RegisterNumber(nameof(propType), propType);
        RegisterNumber(nameof(passRewardType), passRewardType);
        RegisterNumber(nameof(passRewardValue), passRewardValue);
        RegisterNumber(nameof(passRewardSourceId), passRewardSourceId);
        RegisterNumber(nameof(passRewardUrl), passRewardUrl);
        RegisterNumber(nameof(passPropType), passPropType);
    }

    /// <summary>
    /// The level is the value to order by and also what tells rows apart, so two rows must not
    /// share one.
    /// </summary>
    public override int GetCompareValue() => level.Value;

    public object GetValue() => level.Value;

    /// <summary>
    /// Matches by level alone, so a row whose status has changed is still known as the same row. A
    /// null node matches nothing.
    /// </summary>
    public bool IsEqual(JsonNode? jsonData) => jsonData?[nameof(level)].ToInt32() == level.Value;
}
