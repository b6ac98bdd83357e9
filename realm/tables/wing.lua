-- The model of each pair of wings, which lies in mounts/. They hang on the bone "wing_bone" of the table "common".
return {
    [6201] = "wings_white",
    [6202] = "wings_ember",
}
