namespace Vorna.Engine;

/// <summary>The templates of a list, and the rows made from them: those that have left the view are used again.</summary>
sealed class ListTemplates(List list)
{
    readonly List<Node> templates = [];
    readonly Dictionary<string, Stack<ListItem>> resting = [];

    /// <summary>Rows that have just gone and are still seen, until <see cref="Rest"/>.</summary>
    readonly List<ListItem> freed = [];

    readonly List<ListItem> begun = [];
    int making;

    public void Add(Node template) => templates.Add(template);

    public bool Has(string name) => templates.Exists(node => node.Name == name);

    public ListItem? Take(string? name)
    {
        var template = name == null ? templates.FirstOrDefault() : templates.Find(node => node.Name == name);
        if (template.Alive() == null)
        {
            Log.Error($"{list.Describe()}: no template \"{name}\"");
            return null;
        }
        var row = TakeFreed(template!.Name) ?? TakeRested(template.Name) ?? Copy(template);
        begun.Add(row);
        return row;
    }

    /// <summary>A row that is filled anew stays the same: a finger can lie on it.</summary>
    ListItem? TakeFreed(string template)
    {
        var row = freed.Find(row => row.Template == template && row.Index == making) ?? freed.Find(row => row.Template == template);
        if (row != null)
            freed.Remove(row);
        return row;
    }

    ListItem? TakeRested(string template)
    {
        if (!resting.TryGetValue(template, out var rows) || !rows.TryPop(out var row))
            return null;
        row.Node.SetActive(true);
        return row;
    }

    ListItem Copy(Node template)
    {
        var node = template.Copy();
        node.Name = template.Name;
        node.SetActive(true);
        node.SetParent(list.View.Content);
        var row = node.GetOrAddComponent<ListItem>();
        (row.Template, row.List) = (template.Name, list);
        return row;
    }

    /// <summary>The row of an index is made now. Returns whom the one was about that stood there.</summary>
    public object? Begin(int index)
    {
        making = index;
        return freed.Find(row => row.Index == index)?.Subject;
    }

    /// <summary>What was begun and not handed in is no row.</summary>
    public void End(ListItem? made)
    {
        foreach (var row in begun)
        {
            if (row != made)
                freed.Add(row);
        }
        begun.Clear();
    }

    public void Free(ListItem row) => freed.Add(row);

    /// <summary>Hides those that nobody needs any more.</summary>
    public void Rest()
    {
        foreach (var row in freed)
        {
            row.Node.SetActive(false);
            if (!resting.TryGetValue(row.Template, out var rows))
                resting[row.Template] = rows = new Stack<ListItem>();
            rows.Push(row);
        }
        freed.Clear();
    }
}
