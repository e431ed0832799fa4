using Vorna;

namespace ChatRoom;

/// <summary>The pages of a long list that have come so far, counted from 1.</summary>
/// <param name="key">By this a row is known that comes again with the next page.</param>
public sealed class PageData<T>(Func<T, object> key)
{
    public List<T> list { get; set; } = [];

    public int currentPage { get; set; }

    /// <summary>The first page begins anew; one that would leave a gap is not taken.</summary>
    public void SetData(int page, List<T> datas)
    {
        if (page < 1)
            return;
        if (page == 1)
            list.Clear();
        else if (page > currentPage + 1)
            return;
        currentPage = page;
        list.AddRange(datas.Without(list, key));
    }

    public void Clear()
    {
        currentPage = 1;
        list.Clear();
    }
}
