using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Which experience makes which level. The second comes with the first win, or the second game; from then on each takes 50 more than the one before.</summary>
public sealed class Levels
{
    public const int ForGame = 10;
    public const int ForWin = 25;

    const int Highest = 100;
    const int SecondLevel = 2 * ForGame;
    const int FirstStep = 100;
    const int StepGrowth = 50;

    /// <param name="told">What the board has announced on the way; nobody gets less than that.</param>
    public static int ExperienceOf(bool isWon, int told) => Math.Max(isWon ? ForWin : ForGame, told);

    public static int ExperienceFor(int level) => level switch
    {
        < 2 => 0,
        2 => SecondLevel,
        _ => (level - 2) * FirstStep + (level - 2) * (level - 3) / 2 * StepGrowth,
    };

    public static int Of(int experience)
    {
        var level = 1;
        while (level < Highest && experience >= ExperienceFor(level + 1))
            level++;
        return level;
    }

    [Get(VornaSwaggerProtocal.GetLevelList, BeforeLogin = true)]
    public static IEnumerable<LevelModel> List() => Enumerable.Range(1, Highest).Select(level => new LevelModel
    {
        id = level,
        name = $"{level}",
        minExperience = ExperienceFor(level),
        maxExperience = ExperienceFor(level + 1),
        icon = "",
        isMax = level == Highest,
    });
}
