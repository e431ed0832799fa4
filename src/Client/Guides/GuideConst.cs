namespace Vorna;

/// <summary>The steps of a guide.</summary>
public abstract class GuideConst(GuideType type, GuideStep[] table)
{
    public IReadOnlyDictionary<int, GuideStep> steps { get; } = table.ToDictionary(static step => step.guideStep, step => step with { guideType = type });

    public GuideStep? GetStep(int id) => steps.GetValueOrDefault(id);

    public GuideStep? NextStep(int id) => GetStep(id) is { } step ? GetStep(step.nextStep) : null;
}
