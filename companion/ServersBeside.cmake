# The frameworks look for the servers' folders beside the library or program that they are linked into.
function(companion_servers_beside target)
    add_custom_command(TARGET ${target} POST_BUILD
        COMMAND ${CMAKE_COMMAND} -E create_symlink "${PROJECT_SOURCE_DIR}/companion/servers"
                "$<TARGET_FILE_DIR:${target}>/vrok-servers"
        VERBATIM)
endfunction()
