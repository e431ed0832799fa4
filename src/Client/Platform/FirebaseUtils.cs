namespace Vorna;

public sealed class FirebaseUtils : Singleton<FirebaseUtils>;
