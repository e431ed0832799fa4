namespace Vorna;

/// <summary>The layer of a window, from back to front.</summary>
public enum UIFormType
{
    Normal = 0,
    Fixed = 1,
    PopUp = 2,
    H5PopUp = 3,
    TopFixed = 4,
    TutorialMask = 5,
    Tutorial = 6,
    TopPopUp = 7,
    MAX = 8,
}

/// <summary>What showing a window does to the others.</summary>
public enum UIFormShowMode
{
    Normal = 0,

    /// <summary>Hides the topmost pop-up until this one closes.</summary>
    Reverse = 1,

    /// <summary>Hides every other window and comes back to the last full-screen one when it closes.</summary>
    HideOther = 2,
}

/// <summary>How dark the page behind a pop-up becomes.</summary>
public enum UIFormLucenyType
{
    None = 0,
    Translucence = 1,
    ImPenetrable = 2,
}

public sealed class UIType
{
    public UIFormType UIForms_Type;
    public UIFormShowMode UIForms_ShowMode;
    public UIFormLucenyType UIForm_LucencyType;

    /// <summary>A page, which hides all other windows.</summary>
    public bool HidesOthers => UIForms_ShowMode == UIFormShowMode.HideOther && UIForms_Type is UIFormType.Normal or UIFormType.Fixed;

    /// <summary>A box that stands alone: it hides the one before it.</summary>
    public bool HidesBox => UIForms_ShowMode == UIFormShowMode.Reverse && UIForms_Type is UIFormType.PopUp or UIFormType.H5PopUp or UIFormType.TopPopUp;

    /// <summary>It lies over a page.</summary>
    public bool IsBox => UIForms_Type is not (UIFormType.Normal or UIFormType.Fixed or UIFormType.TopFixed);

    public void Set(UIFormType type, UIFormShowMode mode, UIFormLucenyType lucency)
    {
        UIForms_Type = type;
        UIForms_ShowMode = mode;
        UIForm_LucencyType = lucency;
    }
}
