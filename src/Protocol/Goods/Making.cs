using System.Text.Json.Serialization;

namespace Vorna;

/// <summary>What pieces or a card turn into.</summary>
/// <param name="Pieces">So many are used up by it.</param>
/// <param name="Days">So long it can be used; 0 for ever.</param>
/// <param name="Worth">So many points it brings; 0 for a card that becomes a thing.</param>
public sealed record Making([property: JsonConverter(typeof(JsonStringEnumConverter<GoodsKind>))] GoodsKind Kind, int Id, int Pieces = 1, int Days = 0, int Worth = 0);
