/*
 * Takes requests for sound and answers each with NotBuilt.Note alone. The arguments are not passed
 * on and no state is kept here, so ConnectionManager.clearConnection can remove all sounds and
 * then play one without either call affecting the other.
 */
using Engine;

namespace Client;

public static class AudioManager
{
    [NotBuilt] public static void init() => NotBuilt.Note();

    [NotBuilt] public static void play(string id) => NotBuilt.Note();

    [NotBuilt] public static void play(AudioClip clip, int delaytimes) => NotBuilt.Note();

    [NotBuilt] public static void stop(int playerType, string? name, bool isDispose) => NotBuilt.Note();

    [NotBuilt] public static void stopLogin(string id) => NotBuilt.Note();

    [NotBuilt] public static void removeLogin() => NotBuilt.Note();

    [NotBuilt] public static void resetMosicVolumn() => NotBuilt.Note();

    [NotBuilt] public static void updateSpeed() => NotBuilt.Note();

    [NotBuilt] public static void updatePause() => NotBuilt.Note();

    [NotBuilt] public static void removeAllSound(bool all) => NotBuilt.Note();
}
