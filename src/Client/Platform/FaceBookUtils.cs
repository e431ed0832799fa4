namespace Vorna;

public sealed class FaceBookUtils : Singleton<FaceBookUtils>;
