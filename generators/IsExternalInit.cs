namespace System.Runtime.CompilerServices;

/// <summary>Records want this class, which the old framework that compilers load us into lacks.</summary>
internal static class IsExternalInit;
