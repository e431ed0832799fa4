namespace Vorna.Engine;

/// <summary>Something that is listened to as it sounds.</summary>
public abstract class SoundInput : IDisposable
{
    /// <summary>Fills the samples, or says false when there are not yet as many.</summary>
    public abstract bool TryRead(Span<float> samples);

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
